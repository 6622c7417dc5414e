import { getSessionIdByToken } from '@/apis/community'
import { showFailure } from '@/apis/config/failures'
import { sessionUser } from '@/apis/config/tokens'
import { executeCommonFieldsTrackObj } from '@/app/reports/commonTrackFields'
import { campaignFields } from '@/app/reports/tracking'
import { loadedUserId } from '@/app/session/session'
import { soon } from '@/app/soon'
import { loadMember } from '@/app/user/member'
import { RoleFormat } from '@/environment/formats'
import { isText } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import { useThemeStore } from '@/store/theme'

/*
 * The data about the user and the current site that partners receive.
 */

/**
 * Returns a session with which a partner can identify the user. Returns undefined if the service refuses one;
 * `onRefused` can then show the reason.
 */
export async function askSession(
  onRefused: (reply: unknown) => void = showFailure,
): Promise<string | undefined> {
  const [reply] = await Promise.all([getSessionIdByToken(), loadUserFields()])
  if (typeof reply !== 'string' || !reply) {
    onRefused(reply)
    return undefined
  }
  // The user's ids are loaded with their record, which takes a moment after a sign-in.
  await loadedUserId()
  return reply
}

/** Loads data that the home tab usually loads. After a link or a reload, the user hasn't been there. */
async function loadUserFields(): Promise<void> {
  if (useAppStore().commonFieldsTrackObj.isAuthMobile) return
  await Promise.all([soon(executeCommonFieldsTrackObj()), soon(loadMember())])
}

/** For sites that require a signed-in user. */
export async function askUserSession(onRefused?: (reply: unknown) => void): Promise<string | undefined> {
  return useAppStore().isLogin ? askSession(onRefused) : undefined
}

/*
 * The ids of a user whose session has expired are still stored. They must not be sent for a guest, nor for a user whose
 * record isn't loaded yet.
 */
const isUser = () => useAppStore().isLogin && storage.read('PROFILE_ID', isText) === sessionUser()
const isGuest = () => !useAppStore().isLogin && useAppStore().openId !== ''

export const openId = () => (isUser() || isGuest() ? storage.read('OPENID', isText) : undefined)
export const unionId = () => (isUser() || isGuest() ? storage.read('unionId', isText) : undefined)
export const profileId = () => (isUser() ? storage.read('PROFILE_ID', isText) : undefined)

/** Partners only distinguish offices and homes. */
export function businessFormat(): 'OFFICE' | 'APARTMENT' {
  const { currentFormat } = useAppStore()
  return currentFormat === RoleFormat.APARTMENT || currentFormat === RoleFormat.RESIDENCE
    ? 'APARTMENT'
    : 'OFFICE'
}

export const themeName = () => useThemeStore().themeName

/** Event fields that all partners receive. */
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

/** Returns only fields that have a value. */
export function knownCampaign(): Partial<ReturnType<typeof campaignFields>> {
  return Object.fromEntries(Object.entries(campaignFields()).filter(([, value]) => value))
}
