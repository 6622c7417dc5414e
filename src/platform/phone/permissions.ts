import { Camera } from '@capacitor/camera'
import { Capacitor } from '@capacitor/core'
import { Geolocation } from '@capacitor/geolocation'
import { hideToast, showToast } from '../messages'
import type * as browser from '../permissions'
import type { Permission, PermissionAnswer, Refused } from '../permissions'
import { storage } from '../storage'

interface Guard {
  check(): Promise<string>
  ask(): Promise<string>
  reason: Record<'zh' | 'en', string>
}

const CAMERA: Guard = {
  check: async () => (await Camera.checkPermissions()).camera,
  ask: async () => (await Camera.requestPermissions({ permissions: ['camera'] })).camera,
  reason: { zh: '用于扫码和拍摄照片', en: 'Used to scan codes and to take photos' },
}

/** The dialer, the picture chooser and the album need no permission. */
const GUARDS: Partial<Record<Permission, Guard>> = {
  ACCESS_LOCATION: {
    check: async () => (await Geolocation.checkPermissions()).coarseLocation,
    ask: async () =>
      (await Geolocation.requestPermissions({ permissions: ['coarseLocation'] })).coarseLocation,
    reason: { zh: '用于查找您附近的楼盘', en: 'Used to find the projects near you' },
  },
  CAMERA,
}

const isIphone = () => Capacitor.getPlatform() === 'ios'

/** iPhones ask the user themselves when the app first uses the function, so they aren't asked here. */
export async function requestPermission(permission: Permission): Promise<PermissionAnswer> {
  const guard = GUARDS[permission]
  if (!guard) return 1
  if (!isIphone()) return answerFor(await decisionOn(guard))
  const state = await guard.check()
  const isAllowed = permission === 'CAMERA' ? state === 'granted' : state !== 'denied'
  return isAllowed ? 1 : -1
}

const answerFor = (state: string) => (state === 'granted' ? 1 : state === 'denied' ? -1 : 0)

async function decisionOn(guard: Guard): Promise<string> {
  const state = await guard.check()
  return state.startsWith('prompt') ? ask(guard) : state
}

/** Android's question doesn't say why the app needs the permission, so this is explained first. */
async function ask({ ask, reason }: Guard): Promise<string> {
  if (isIphone()) return ask()
  const title = reason[storage.read('CURRENT_LANG') === 'en' ? 'en' : 'zh']
  showToast({ title, duration: 60_000 })
  try {
    return await ask()
  } finally {
    hideToast(title)
  }
}

// --- Functions that open the camera themselves ---------------------------------------------------------------------

export const mayUseCamera = async () => (await decisionOn(CAMERA)) === 'granted'

let tellOfRefusal: (what: Refused) => Promise<void> = async () => {}
export const onRefused: typeof browser.onRefused = (tell) => {
  tellOfRefusal = tell
}

/** Tells a user who has permanently refused the camera where to allow it. */
export async function explainRefusal(): Promise<void> {
  if ((await CAMERA.check()) === 'denied') await tellOfRefusal('Camera')
}

/** iPhones ask for the album themselves, and only report that it was refused. */
export const explainRefusedAlbum = () => tellOfRefusal('Album')

/** If the camera isn't allowed, the call counts as cancelled, because the user knows the reason. */
export async function needCamera(call: string): Promise<void> {
  if (await mayUseCamera()) return
  await explainRefusal()
  throw new Error(`${call}:fail cancel, no permission`)
}
