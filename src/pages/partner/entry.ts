import type { SceneReply } from '@/apis/community'
import { decodeQuery } from '@/app/routing/navigation'
import { enterLinkedSite } from '@/app/site/currentSite'
import { soon } from '@/app/soon'
import { loadMember, memberCode } from '@/app/user/member'
import { t } from '@/lang'
import type { Page } from '@/platform/pages'
import { useAppStore } from '@/store/app'
import { askSession, businessFormat, themeName } from './visitor'

type Query = Readonly<Partial<Record<string, string>>>

/**
 * Returns the format that sets the colours of a partner's site and of the page's bar: the link's, else that of the
 * current site.
 */
export function siteFormat(page: Page, given?: string): string {
  const isZephra = businessFormat() === 'OFFICE' && themeName() === 'zephra'
  const format = given || (isZephra ? 'ZEPHRA' : businessFormat())
  if (format === 'ZEPHRA') page.barColor.value = '#f3f4f7'
  return format
}

/**
 * Opens a page from a shared card or a QR code. Its project becomes current first. A QR code contains an id that stands
 * for a whole query. If the id is unknown, rejects with the service's message.
 */
export async function enterByLink(
  page: Page,
  given: Query,
  ask: (scene: string) => Promise<SceneReply>,
  siteOf: (query: Query) => string | undefined,
  pause: () => Promise<void>,
): Promise<Query> {
  let query = given
  if (given.scene) {
    const reply = await ask(given.scene)
    if (!reply.data) throw new Error(refusalIn(reply))
    const { url = '' } = reply.data
    // The text is the query of an address, so it is decoded in the same way.
    query = { ...reply.data, ...decodeQuery({ url }) }
  }
  if (given.scene || given.fromPage === 'SHARE' || given.fromPage === 'QRCODE') {
    await Promise.all([enterLinkedSite(page, siteOf(query)), pause()])
  }
  return query
}

/** Some services put the real message into another field and write "success" into `message`. */
function refusalIn({ langMessage, message, errorMessage, msg }: SceneReply): string {
  const words = [langMessage, message, errorMessage, msg]
  return words.find((text) => text && text !== 'success') ?? t('apis.request.error')
}

/**
 * Returns the session of a signed-in user and loads their membership. Returns an empty text for a guest, and undefined
 * if the user has to sign in again.
 */
export async function askMemberSession(): Promise<string | undefined> {
  if (!useAppStore().isLogin) return ''
  // The partner only needs the member's code, which is stored from the last time.
  const member = loadMember()
  const [session] = await Promise.all([askSession(), memberCode() ? soon(member) : member])
  return session
}
