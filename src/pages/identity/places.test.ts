import { expect, test } from 'vitest'
import type { BuildingWithFloors, LbsDetail } from '@/apis/hiveView'
import type { TenantDetail } from '@/store/records'
import { findCompanies } from './companySearch'
import { floorsOf, inBuilding, projectsIn, tenantOfRoom } from './places'

const tenant = (id: string, name: string, roomIdSet: string[] = [], floors: string[] = []) =>
  ({
    tenant: { id, simpleName: '', englishName: '', brandName: name, roomIdSet },
    floors: floors.map((floor) => ({ name: floor })),
  }) as unknown as TenantDetail

test('projects are listed once, those with numeric ids first, with the buildings of all their sites', () => {
  const site = (id: string, ...buildings: string[]) =>
    ({ project: { id, name: id }, buildings: buildings.map((name) => ({ id: name, name })) }) as LbsDetail
  const projects = projectsIn([
    site('192', 'a'),
    site('ORBELL', 'b'),
    site('empty'),
    site('0188', 'c'),
    site('188', 'd'),
    site('192', 'e'),
  ])
  expect(projects.map(({ id, items }) => [id, items.map(({ name }) => name).join()])).toEqual([
    ['188', 'd'],
    ['192', 'a,e'],
    ['ORBELL', 'b'],
    ['0188', 'c'],
  ])
})

test('public floors are offered to residents, unless the building marks them', () => {
  const rooms = [{ id: '1', roomNo: '1', enable: 'ENABLE' }]
  const floors = [
    { floor: { id: 'garden', publicFloor: 1 }, rooms },
    { floor: { id: 'lobby', publicFloor: 1 }, publicFloor: 0, rooms },
    { floor: { id: '3F', publicFloor: 0 }, publicFloor: 0, rooms },
  ] as unknown as BuildingWithFloors['floors']
  expect(floorsOf({ floors }).map(({ id }) => id)).toEqual(['garden', '3F'])
})

test('room 12 is not room 112', () => {
  expect(tenantOfRoom([tenant('t', 'T', ['112'])], '12')).toBeUndefined()
  expect(tenantOfRoom([tenant('t', 'T', ['112', '12'])], '12')).toBe('t')
})

test('tenants are on the floors of their rooms', () => {
  const floor = (name: string, ...ids: string[]) => ({ floor: { name }, rooms: ids.map((id) => ({ id })) })
  const building = { floors: [floor('3F', '301', '302'), floor('4F', '401')] } as BuildingWithFloors
  const found = inBuilding([tenant('t', 'T', ['302', '301', 'elsewhere']), tenant('u', 'U')], building)
  expect(found.map(({ floors }) => floors.map(({ name }) => name))).toEqual([['3F'], []])
  expect(found[0]!.tenant.roomIdSet).toEqual(['302', '301'])
})

test.each([
  ['  ', []],
  [' Sail ', ['Sailfar 2']],
  ['sail', []],
  ['12F', ['Northbank 1']],
  ['3', ['Sailfar 2']],
  ['3层', ['Sailfar 2']],
  ['3 楼', ['Sailfar 2']],
  ['3f', ['Sailfar 2']],
  ['3 floor', ['Sailfar 2']],
  ['2F', []],
])('a search for "%s" finds %j', (text, found) => {
  const companies = [tenant('1', 'Northbank', [], ['12F']), tenant('2', 'Sailfar', [], ['3F'])]
  const names = findCompanies(companies, text).map(
    ({ company, rank }) => `${company.tenant.brandName} ${rank}`,
  )
  expect(names).toEqual(found)
})
