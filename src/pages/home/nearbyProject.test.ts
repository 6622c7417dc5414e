import { expect, test } from 'vitest'
import type { CityEntry } from '@/apis/hiveView'
import type { Lbs } from '@/store/records'
import { nearbyProject } from './nearbyProject'

const user = { latitude: 31.23, longitude: 121.47 }
const METRE = 1 / 111_319.49

const site = (projectId: string, metresNorth: number, rest: Partial<Lbs> = {}) =>
  ({ projectId, lat: user.latitude + metresNorth * METRE, lng: user.longitude, brand: {}, ...rest }) as Lbs

const proposed = (sites: Lbs[]) => {
  const centers = ['A', 'B'].map((id) => ({ id, name: id }))
  const cities = [{ centers: [] }, { centers, lbs: sites }] as unknown as CityEntry[]
  return nearbyProject(cities, user)?.name
}

test.each<[what: string, sites: Lbs[], project: string | undefined]>([
  ['the nearer of two', [site('A', 600), site('B', -300)], 'B'],
  ['the first of two equally near', [site('A', 300), site('B', 300)], 'A'],
  ['the project of a mall or a closed site', [site('A', 10, { format: 'RETAIL', enable: 'DISABLE' })], 'A'],
  ['nothing a kilometre away', [site('A', 1000)], undefined],
  ['a project just within a kilometre', [site('A', 999.8)], 'A'],
  ['nothing when the nearest site has no project', [site('C', 10), site('A', 20)], undefined],
  ['no site without coordinates', [site('A', 0, { lat: undefined }), site('B', 500)], 'B'],
  ['nothing without sites', [], undefined],
])('the first run proposes %s', (_, sites, project) => {
  expect(proposed(sites)).toBe(project)
})
