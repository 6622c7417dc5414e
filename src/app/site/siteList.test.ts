import { expect, test, vi } from 'vitest'
import type { City, CityEntry } from '@/apis/hiveView'
import type { Lbs } from '@/store/records'
import {
  byDistance,
  citiesByLetter,
  distanceLabel,
  distanceTo,
  filterCities,
  listableCities,
  type CityGroup,
} from './siteList'

vi.mock('@/environment', async (load) => ({ ...(await load<object>()), stage: 'prod' }))

const site = (id: string, rest: Partial<Lbs> = {}) =>
  ({ id, format: 'OFFICE', enable: 'ENABLE', brand: { id: '10' }, ...rest }) as Lbs

const entry = (name: string, pinyinAbbreviation: string | undefined, ...lbs: Lbs[]): CityEntry => ({
  city: { id: name, name, pinyinAbbreviation } as City,
  centers: [],
  lbs,
})

const shown = (groups: CityGroup[]) =>
  groups.map(({ city, sites }) => `${city.name}: ${sites.map(({ id }) => id).join(' ')}`)

const BUND = { latitude: 31.2304, longitude: 121.4737 }

test('distances are measured on a sphere, in metres with one decimal', () => {
  expect(distanceTo({ lat: '31.2304', lng: '121.4737' }, BUND)).toBe(0)
  // One degree of latitude.
  expect(distanceTo({ lat: 32.2304, lng: 121.4737 }, BUND)).toBe(111319.5)
  expect(distanceTo({ lat: 39.9042, lng: 116.4074 }, BUND)).toBeCloseTo(1_068_500, -3)
})

test.each([
  [0, '0m'],
  [999.4, '999m'],
  [999.5, '1000m'],
  [1000, '1.0km'],
  [12_345.6, '12.3km'],
  [distanceTo({ lat: '', lng: '' }, BUND), '-'],
])('%s metres are written %s', (metres, label) => {
  expect(distanceLabel(metres)).toBe(label)
})

test('lists only open sites, with a heading for each city and a mark at the first city of each letter', () => {
  const entries = [
    entry('北京', 'BJ', site('1'), site('2', { enable: 'DISABLE' }), site('3', { format: 'RETAIL' })),
    entry('成都', 'CD', site('4', { brand: { id: '9000', name: 'test' } })),
    entry('长沙', 'CS'),
    entry('上海', 'SH', site('5')),
    entry('上海', 'SH', site('6')),
    entry('深圳', 'SZ', site('7')),
  ]
  const groups = listableCities(entries)
  expect(shown(groups)).toEqual(['北京: 1', '上海: 5', '上海: 6', '深圳: 7'])
  expect(groups.map(({ hasHeading }) => hasHeading)).toEqual([true, true, false, true])
  expect(groups.map(({ opensLetter }) => opensLetter)).toEqual([true, true, false, false])
  expect(citiesByLetter(entries).map(({ letter, cities }) => letter + cities.length)).toEqual([
    'B1',
    'C1',
    'S3',
  ])
})

test('a filter leaves out cities without matching sites', () => {
  const groups = listableCities([
    entry('北京', 'BJ', site('1')),
    entry('上海', 'SH', site('2'), site('3', { format: 'APARTMENT' })),
  ])
  expect(shown(filterCities(groups, ({ format }) => format === 'APARTMENT'))).toEqual(['上海: 3'])
  expect(shown(filterCities(groups, (_, { name }) => name === '北京'))).toEqual(['北京: 1'])
})

test('if a filter removes the first part of a city, the second part gets the heading', () => {
  const groups = listableCities([
    entry('北京', 'BJ', site('1')),
    entry('上海', 'SH', site('2')),
    entry('上海', 'SH', site('3')),
  ])
  expect(filterCities(groups, ({ id }) => id !== '2')[1]).toMatchObject({
    city: { name: '上海' },
    hasHeading: true,
    opensLetter: true,
  })
})

test('common sites come before nearer ones', () => {
  const at = (id: string, lat: number) => site(id, { lat, lng: 121.4737 })
  const sites = [at('far common', 35), at('far', 34), at('near', 31.3), at('common', 33)]
  sites.unshift(site('nowhere', { lat: '', lng: '' }))
  expect(byDistance(sites, BUND, ['common', 'far common']).map(({ id }) => id)).toEqual([
    'common',
    'far common',
    'near',
    'far',
    'nowhere',
  ])
})

test('a city without a letter is listed like the others', () => {
  const entries = [entry('新城', undefined, site('1')), entry('北京', 'BJ', site('2'))]
  expect(shown(listableCities(entries))).toEqual(['新城: 1', '北京: 2'])
  expect(listableCities(entries)[0]).toMatchObject({ hasHeading: true, opensLetter: true })
  expect(citiesByLetter(entries).map(({ letter }) => letter)).toEqual(['#', 'B'])
})
