export type Permission = 'CALL_PHONE' | 'ACCESS_LOCATION' | 'CAMERA' | 'READ_EXTERNAL_STORAGE'

/** 1: granted, 0: refused this time, -1: refused permanently. */
export type PermissionAnswer = 1 | 0 | -1

/** What browsers protect, too. They ask the user when the app first uses it. */
const GUARDED: Partial<Record<Permission, PermissionName>> = {
  ACCESS_LOCATION: 'geolocation',
  CAMERA: 'camera',
}

export type Refused = 'Camera' | 'Album'

/**
 * Sets the function that informs a user who has permanently refused the camera or the album and now wants to use it.
 * Browsers inform the user themselves.
 */
export const onRefused: (tell: (what: Refused) => Promise<void>) => void = () => {}

export async function requestPermission(permission: Permission): Promise<PermissionAnswer> {
  const name = GUARDED[permission]
  if (!name) return 1
  try {
    const { state } = await navigator.permissions.query({ name })
    return state === 'denied' ? -1 : 1
  } catch {
    // Some browsers don't tell before the first use.
    return 1
  }
}
