import type { ResponseEnvelope } from '@/apis/config/request'
import type { SceneQuery } from '@/apis/community'
import { loadMember } from '@/app/member'
import { activateLinkedSite } from '@/app/site'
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
  ask: (scene: string) => Promise<ResponseEnvelope<SceneQuery | null>>,
  siteOf: (query: Query) => string | undefined,
  pause: () => Promise<void>,
): Promise<Query> {
  let query = given
  if (given.scene) {
    const reply = await ask(given.scene)
    if (!reply.data || Number(reply.code) !== 0) throw reply
    query = reply.data
  }
  if (given.scene || given.fromPage === 'SHARE' || given.fromPage === 'QRCODE') {
    await Promise.all([activateLinkedSite(siteOf(query)), pause()])
  }
  return query
}

/** The session of a signed-in user, whose membership goes along; empty for a guest, nothing when he has to sign in again. */
export async function askMemberSession(): Promise<string | undefined> {
  if (!useAppStore().isLogin) return ''
  await loadMember()
  return askSession()
}
