export type Permission = 'CALL_PHONE' | 'ACCESS_LOCATION' | 'CAMERA' | 'READ_EXTERNAL_STORAGE'

/** 1: granted, 0: refused this time, -1: refused for good. */
export type PermissionAnswer = 1 | 0 | -1

/** What a browser guards as well. It asks the user by itself, as soon as the app uses it. */
const GUARDED: Partial<Record<Permission, PermissionName>> = {
  ACCESS_LOCATION: 'geolocation',
  CAMERA: 'camera',
}

export type Refused = 'Camera' | 'Album'

/**
 * Sets what tells a user who has refused the camera or the album for good and now wants to use it. A browser opens both by
 * itself, and tells him.
 */
export const onRefused: (tell: (what: Refused) => Promise<void>) => void = () => {}

export async function requestPermission(permission: Permission): Promise<PermissionAnswer> {
  const name = GUARDED[permission]
  if (!name) return 1
  try {
    const { state } = await navigator.permissions.query({ name })
    return state === 'denied' ? -1 : 1
  } catch {
    // Some browsers don't tell; the first use will.
    return 1
  }
}
