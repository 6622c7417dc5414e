import { getSessionIdByToken } from '@/apis/community'
import { showFailure } from '@/apis/config/failures'
import { sessionUser } from '@/apis/config/tokens'
import { loadMember } from '@/app/member'
import { loadedUserId } from '@/app/session'
import { executeCommonFieldsTrackObj } from '@/app/site'
import { soon } from '@/app/soon'
import { campaignFields } from '@/app/tracking'
import { RoleFormat } from '@/environment/formats'
import { isText } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import { useThemeStore } from '@/store/theme'

/*
 * What partners are told of the user who visits them, and of the site that he comes from.
 */

/** A session by which a partner knows the user. Nothing when the service gives none: then he reads why, if he needs one. */
export async function askSession(
  onRefused: (reply: unknown) => void = showFailure,
): Promise<string | undefined> {
  const [reply] = await Promise.all([getSessionIdByToken(), meetUser()])
  if (typeof reply !== 'string' || !reply) {
    onRefused(reply)
    return undefined
  }
  // His ids come with his record, which is late when he has just signed in.
  await loadedUserId()
  return reply
}

/** Who comes by a link, or reloads the page, hasn't passed the home, which asks for what partners are told of him. */
async function meetUser(): Promise<void> {
  if (useAppStore().commonFieldsTrackObj.isAuthMobile) return
  await Promise.all([soon(executeCommonFieldsTrackObj()), soon(loadMember())])
}

/** For sites that nobody enters without signing in. */
export async function askUserSession(onRefused?: (reply: unknown) => void): Promise<string | undefined> {
  return useAppStore().isLogin ? askSession(onRefused) : undefined
}

/*
 * The ids of a user whose session is over are still stored. They are nothing to tell of whoever visits a partner now: a
 * guest has ids of his own at WeChat, or none, and so has a user until his record has come.
 */
const isUser = () => useAppStore().isLogin && storage.read('PROFILE_ID', isText) === sessionUser()
const isGuest = () => !useAppStore().isLogin && useAppStore().openId !== ''

export const openId = () => (isUser() || isGuest() ? storage.read('OPENID', isText) : undefined)
export const unionId = () => (isUser() || isGuest() ? storage.read('unionId', isText) : undefined)
export const profileId = () => (isUser() ? storage.read('PROFILE_ID', isText) : undefined)

/** Partners tell offices from homes, and nothing else. */
export function businessFormat(): 'OFFICE' | 'APARTMENT' {
  const { currentFormat } = useAppStore()
  return currentFormat === RoleFormat.APARTMENT || currentFormat === RoleFormat.RESIDENCE
    ? 'APARTMENT'
    : 'OFFICE'
}

export const themeName = () => useThemeStore().themeName

/** Analytics fields that all partners get. */
export function workFields() {
  const { buildingUnits, companyNames, position, isAuthMobile, isAuthIdentity } =
    useAppStore().commonFieldsTrackObj
  return {
    building_unit: buildingUnits,
    company: companyNames,
    position,
    is_auth_mobile: isAuthMobile,
    is_auth_identity: isAuthIdentity,
  }
}

/** Only those that are known. */
export function knownCampaign(): Partial<ReturnType<typeof campaignFields>> {
  return Object.fromEntries(Object.entries(campaignFields()).filter(([, value]) => value))
}
