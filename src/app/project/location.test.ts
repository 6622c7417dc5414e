/*
 * Checks what getLocation answers for different states of the phone, and when it leads the user to
 * the settings. A test describes a phone, `use` turns that into answers of the mocked platform,
 * and `locate` runs a request and returns what its callback received. offerSettings runs for real,
 * so its effect shows in the mocked showModal and jumpTo.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { requestPermission, type PermissionAnswer } from '@/platform/permissions'
import { getPosition, isLocationServiceOn } from '@/platform/position'
import { getSystemInfo } from '@/platform/system'
import { jumpTo } from '@/platform/systemSettings'
import { showModal } from '../modal'
import { getLocation } from './location'

vi.mock('@/platform/permissions')
vi.mock('@/platform/position')
vi.mock('@/platform/system')
vi.mock('@/platform/systemSettings')
vi.mock('../modal')

const openLocationSettingTips = { title: 'service' }
const locationAuthTips = { title: 'permission' }
/**
 * Must come through wgs84ToGcj02 unchanged, as that isn't mocked and the tests expect these very
 * numbers.
 */
const PARIS = { latitude: 48.8584, longitude: 2.2945 }

interface Phone {
  platform?: string
  isServiceOn?: boolean
  permission?: PermissionAnswer | Error
  position?: Error
}

/**
 * What a phone leaves out takes the value that lets locating succeed, so `{}` ends at PARIS.
 */
function use({ platform = 'ios', isServiceOn = true, permission = 1, position }: Phone): void {
  vi.mocked(getSystemInfo).mockReturnValue({ platform } as ReturnType<typeof getSystemInfo>)
  vi.mocked(isLocationServiceOn).mockResolvedValue(isServiceOn)
  vi.mocked(requestPermission).mockImplementation(async () => {
    if (permission instanceof Error) throw permission
    return permission
  })
  vi.mocked(getPosition).mockImplementation(async () => {
    if (position) throw position
    return PARIS
  })
}

async function locate() {
  const success = vi.fn()
  const fail = vi.fn()
  await getLocation({ success, fail, openLocationSettingTips, locationAuthTips })
  // Callers wait for one answer: both callbacks, or neither, would be an error.
  expect(success.mock.calls.length + fail.mock.calls.length).toBe(1)
  return success.mock.calls[0]?.[0] ?? fail.mock.calls[0]?.[0]
}

beforeEach(() => {
  vi.mocked(showModal).mockResolvedValue('confirm')
})

/**
 * Neither message contains a word that reasonOf looks for, so the error itself must reach `fail`.
 */
const odd = new Error('getLocation:fail timeout')
const unasked = new Error('12: no activity')

// The mixed case of "PERMISSION" and "Providers" matters: reasonOf has to lower the text before it
// compares.
test.each<[string, Phone, unknown]>([
  ['an iPhone is located', {}, PARIS],
  ['a browser is located', { platform: 'chrome' }, PARIS],
  ['an Android phone is not located', { platform: 'android' }, { latitude: 0, longitude: 0 }],
  ['refused this time', { permission: 0 }, 'AUTH_DENIED_PRESENT'],
  ['the request fails', { permission: unasked }, unasked],
  ['refused while locating', { position: new Error('No PERMISSION') }, 'AUTH_DENIED_PRESENT'],
  ['asked too often', { position: new Error('fail 频繁调用') }, 'REQUEST_FREQUENTLY'],
  ['no source', { position: new Error('no Providers') }, 'NO_LOCATION_PROVIDERS_AVAILABLE'],
  ['another failure', { position: odd }, odd],
])('%s', async (_, phone, answer) => {
  use(phone)
  expect(await locate()).toEqual(answer)
  expect(showModal).not.toHaveBeenCalled()
})

test.each<[string, Phone, string, object, string]>([
  [
    'switched off',
    { isServiceOn: false },
    'LOCATION_SERVICES_NOT_ENABLED',
    openLocationSettingTips,
    'LOCATION_SOURCE_SETTINGS',
  ],
  ['refused permanently', { permission: -1 }, 'AUTH_DENIED', locationAuthTips, 'APP_DETAIL_SETTINGS'],
])("%s: the user is offered the phone's settings", async (_, phone, answer, tips, page) => {
  use(phone)
  expect(await locate()).toBe(answer)
  expect(showModal).toHaveBeenCalledExactlyOnceWith(tips)
  expect(jumpTo).toHaveBeenCalledExactlyOnceWith(page)

  // The count stays at the one jump from before: without a confirmation, no settings open.
  vi.mocked(showModal).mockResolvedValue('cancel')
  await locate()
  expect(jumpTo).toHaveBeenCalledOnce()
})
