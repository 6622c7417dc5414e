import { Camera } from '@capacitor/camera'
import { Capacitor } from '@capacitor/core'
import { Geolocation } from '@capacitor/geolocation'
import { showToast, toastText } from '../messages'
import type { Permission, PermissionAnswer } from '../permissions'
import { storage } from '../storage'

interface Guard {
  check(): Promise<string>
  ask(): Promise<string>
  reason: Record<'zh' | 'en', string>
}

/** The dialer, the picture chooser and the album ask for none. */
const GUARDS: Partial<Record<Permission, Guard>> = {
  ACCESS_LOCATION: {
    check: async () => (await Geolocation.checkPermissions()).coarseLocation,
    ask: async () =>
      (await Geolocation.requestPermissions({ permissions: ['coarseLocation'] })).coarseLocation,
    reason: { zh: '用于查找您附近的项目', en: 'Used to find the sites near you' },
  },
  CAMERA: {
    check: async () => (await Camera.checkPermissions()).camera,
    ask: async () => (await Camera.requestPermissions({ permissions: ['camera'] })).camera,
    reason: { zh: '用于扫码和拍摄照片', en: 'Used to scan codes and to take photos' },
  },
}

/** An iPhone isn't asked here: it asks the user by itself as soon as the app uses what it guards. */
export async function requestPermission(permission: Permission): Promise<PermissionAnswer> {
  const guard = GUARDS[permission]
  if (!guard) return 1
  const state = await guard.check()
  if (Capacitor.getPlatform() === 'ios') {
    const isAllowed = permission === 'CAMERA' ? state === 'granted' : state !== 'denied'
    return isAllowed ? 1 : -1
  }
  return answerFor(state.startsWith('prompt') ? await askWithReason(guard) : state)
}

const answerFor = (state: string) => (state === 'granted' ? 1 : state === 'denied' ? -1 : 0)

/** The phone's question doesn't say what the app wants it for. */
async function askWithReason({ ask, reason }: Guard): Promise<string> {
  const title = reason[storage.read('CURRENT_LANG') === 'en' ? 'en' : 'zh']
  showToast({ title, duration: 60_000 })
  try {
    return await ask()
  } finally {
    if (toastText.value === title) toastText.value = ''
  }
}

/** For what opens the camera itself: whether it may. An iPhone asks when the camera opens. */
export async function mayUseCamera(): Promise<boolean> {
  return Capacitor.getPlatform() === 'ios' || (await requestPermission('CAMERA')) === 1
}
