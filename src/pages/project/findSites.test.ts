import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { getLbsCity, type CityEntry } from '@/apis/hiveView'
import { getLbsCommon } from '@/apis/profile'
import { useAppStore } from '@/store/app'
import type { Lbs } from '@/store/records'
import { findSites, searchDistanceLabel } from './findSites'

vi.mock('@/apis/hiveView')
vi.mock('@/apis/profile')

const site = (id: string, rest: Partial<Lbs> = {}) =>
  ({ id, format: 'OFFICE', enable: 'ENABLE', brand: { id: '10' }, lat: 31, lng: 121, ...rest }) as Lbs

test("only open sites are listed; common ones come first once the user's position is known", async () => {
  setActivePinia(createPinia())
  const lbs = [
    site('mall', { format: 'RETAIL' }),
    site('closed', { enable: 'DISABLE' }),
    site('car park', { format: 'PARKING', lat: 32 }),
    site('common', { lat: 33 }),
    site('near'),
  ]
  vi.mocked(getLbsCity).mockResolvedValue([{ lbs }, { lbs: [] as Lbs[] }] as CityEntry[])
  vi.mocked(getLbsCommon).mockResolvedValue(['common'])
  const store = useAppStore()
  store.isLogin = true
  const order = async () => (await findSites('a')).sites.map(({ id }) => id)
  expect(await order()).toEqual(['car park', 'common', 'near'])
  store.positionForMe = { lat: 31, lon: 121, cityCode: '' }
  expect(await order()).toEqual(['common', 'near', 'car park'])
})

test.each([
  [999.6, '1000m'],
  [1000, '1000m'],
  [1040, '1km'],
  [1540, '1.5km'],
  [2000, '2km'],
])('%s metres are shown as %s', (metres, label) => {
  expect(searchDistanceLabel(metres)).toBe(label)
})
