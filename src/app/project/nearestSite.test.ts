/*
 * Checks which sites enterNearestSite opens, and in what order, when no site is current. The store
 * and the site list are real, while the services, the locating and activateSite are mocked.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { getLbsCity } from '@/apis/hiveView'
import { useAppStore } from '@/store/app'
import { activateSite } from '../site/currentSite'
import { locateUser } from './location'
import { enterNearestSite } from './nearestSite'

vi.mock('@/apis/hiveView')
vi.mock('./location')
vi.mock('../site/currentSite')

const site = (id: string, lat: number, rest = {}) => ({
  id,
  lat,
  lng: 121.47,
  enable: 'ENABLE',
  format: 'OFFICE',
  brand: { id: '10' },
  ...rest,
})

beforeEach(() => {
  setActivePinia(createPinia())
  // "mall" and "closed" lie exactly where the user is, so they would win if they weren't left out.
  // Of the others, "near" at 31.3 beats the default at 31.5.
  const lbs = [
    site('mall', 31.2, { format: 'RETAIL' }),
    site('closed', 31.2, { enable: 'DISABLE' }),
    site('far', 31.5, { defaultFlag: true }),
    site('near', 31.3),
  ]
  vi.mocked(getLbsCity).mockResolvedValue([{ city: { pinyinAbbreviation: 'SH' }, centers: [], lbs }] as never)
  // Has to set lbsId as well: moveToNearest goes on only while the default site is still the
  // current one.
  vi.mocked(activateSite).mockImplementation(async (id) => {
    useAppStore().lbsId = id
    return [undefined, true]
  })
})

test.each([
  ['the nearest one that is open', { latitude: 31.2, longitude: 121.47 }, ['far', 'near']],
  ['no other one if the position is unknown', { latitude: 0, longitude: 0 }, ['far']],
  ['no other one without the permission', '请先允许权限', ['far']],
])('without a current site, the app opens the default one, then %s', async (_, position, entered) => {
  vi.mocked(locateUser).mockResolvedValue(position)
  await enterNearestSite()
  // enterNearestSite doesn't wait for the move to the nearest site, so the second call may come
  // after it has returned.
  await vi.waitFor(() =>
    expect(vi.mocked(activateSite).mock.calls).toEqual(entered.map((id) => [id, 'borrowed'])),
  )
})

test('the current site stays, also one that opens while the user is asked for their position', async () => {
  vi.mocked(locateUser).mockImplementation(async () => {
    useAppStore().lbsId = 'chosen'
    return { latitude: 31.2, longitude: 121.47 }
  })
  await enterNearestSite()
  await vi.waitFor(() => expect(useAppStore().lbsId).toBe('chosen'))
  await enterNearestSite()
  expect(activateSite).toHaveBeenCalledOnce()
})
