import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { getLbsCity, type CityEntry } from '@/apis/hiveView'
import { getLbsCommon } from '@/apis/profile'
import { useAppStore } from '@/store/app'
import type { Lbs } from '@/store/records'
import { searchDistanceLabel, useSiteSearch } from './useSiteSearch'

vi.mock('@/apis/hiveView')
vi.mock('@/apis/profile')
vi.mock('@/platform/messages')

const site = (id: string, rest: Partial<Lbs> = {}) =>
  ({ id, format: 'OFFICE', enable: 'ENABLE', brand: { id: '10' }, lat: 31, lng: 121, ...rest }) as Lbs

type Reply = Awaited<ReturnType<typeof getLbsCity>>

const reply = (...lbs: Lbs[]) => ({ code: '000000', data: [{ lbs }, {}] as CityEntry[] }) as Reply

const start = () => effectScope().run(useSiteSearch)!

beforeEach(() => {
  vi.resetAllMocks()
  setActivePinia(createPinia())
})

test('the answer to an earlier text is dropped, and so is its failure', async () => {
  const answers: { resolve(reply: Reply): void; reject(failure: Error): void }[] = []
  vi.mocked(getLbsCity).mockImplementation(
    () => new Promise((resolve, reject) => answers.push({ resolve, reject })),
  )
  const { found, isSearching, search } = start()
  const searches = ['a', 'ab', 'abc'].map(search)
  answers[2]!.resolve(reply(site('abc')))
  expect((await searches[2])?.sites).toHaveLength(1)
  answers[0]!.resolve(reply(site('a')))
  answers[1]!.reject(new Error('timeout'))
  expect(await Promise.all(searches.slice(0, 2))).toEqual([undefined, undefined])
  expect(found.value.sites.map(({ id }) => id)).toEqual(['abc'])

  const late = search('d')
  await search('')
  answers[3]!.resolve(reply(site('d')))
  await late
  expect(found.value.sites).toEqual([])
  expect(isSearching.value).toBe(false)
})

test('a failed search leaves what was found before', async () => {
  vi.mocked(getLbsCity)
    .mockResolvedValueOnce(reply(site('1')))
    .mockRejectedValueOnce(new Error('timeout'))
  const { found, search } = start()
  await search('a')
  await expect(search('b')).rejects.toThrow('timeout')
  expect(found.value.sites).toHaveLength(1)
})

test('lists what can be entered; common sites lead only once the user was found', async () => {
  const sites = [
    site('mall', { format: 'RETAIL' }),
    site('closed', { enable: 'DISABLE' }),
    site('car park', { format: 'PARKING', lat: 32 }),
    site('common', { lat: 33 }),
    site('near'),
  ]
  vi.mocked(getLbsCity).mockResolvedValue(reply(...sites))
  vi.mocked(getLbsCommon).mockResolvedValue(['common'])
  const store = useAppStore()
  store.isLogin = true
  const { search } = start()
  const order = async () => (await search('a'))?.sites.map(({ id }) => id)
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
])('%s metres are written %s', (metres, label) => {
  expect(searchDistanceLabel(metres)).toBe(label)
})
