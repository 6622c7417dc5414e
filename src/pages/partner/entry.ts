import type { SceneReply } from '@/apis/community'
import { loadMember } from '@/app/member'
import { decodeQuery } from '@/app/navigation'
import { enterLinkedSite } from '@/app/site'
import { t } from '@/lang'
import type { Page } from '@/platform/pages'
import { useAppStore } from '@/store/app'
import { askSession, businessFormat, themeName } from './visitor'

type Query = Readonly<Partial<Record<string, string>>>

/** How a partner's site dresses: as the link says, else as the current site does. The page's bar goes with it. */
export function siteFormat(page: Page, given?: string): string {
  const isZephra = businessFormat() === 'OFFICE' && themeName() === 'zephra'
  const format = given || (isZephra ? 'ZEPHRA' : businessFormat())
  if (format === 'ZEPHRA') page.barColor.value = '#f3f4f7'
  return format
}

/**
 * Shared cards and QR codes belong to a project, which becomes current first. A QR code stands for a whole query; an
 * unknown one is refused in the service's words.
 */
export async function enterByLink(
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
    // Like an address, which it stands for.
    query = { ...reply.data, ...decodeQuery({ url }) }
  }
  if (given.scene || given.fromPage === 'SHARE' || given.fromPage === 'QRCODE') {
    await Promise.all([enterLinkedSite(siteOf(query)), pause()])
  }
  return query
}

/** Some services answer "success" all the same, and say elsewhere what is wrong. */
function refusalIn({ langMessage, message, errorMessage, msg }: SceneReply): string {
  const words = [langMessage, message, errorMessage, msg]
  return words.find((text) => text && text !== 'success') ?? t('apis.request.error')
}

/** The session of a signed-in user, whose membership goes along; empty for a guest, nothing when he has to sign in again. */
export async function askMemberSession(): Promise<string | undefined> {
  if (!useAppStore().isLogin) return ''
  await loadMember()
  return askSession()
}
