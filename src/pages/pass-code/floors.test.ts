import { expect, test } from 'vitest'
import type { BuildingWithFloors } from '@/apis/hiveView'
import type { Building, PassFloor } from '@/store/records'
import { buildingsInUse, floorsAboveGround, middleFloor, siteAfter } from './floors'

const floor = (floorName: string): PassFloor => ({
  buildingId: 'b',
  buildingName: '1号楼',
  floorId: floorName,
  floorName,
})

test('buildings in use are sorted by number', () => {
  const names = ['停车场', '10号楼', '2号楼', '3号楼', '1号楼']
  const buildings = names.map((name) => ({ name, status: name === '3号楼' ? 'DISABLE' : 'ENABLE' }))
  expect(buildingsInUse(buildings as unknown as Building[]).map(({ name }) => name)).toEqual([
    '1号楼',
    '2号楼',
    '10号楼',
    '停车场',
  ])
})

test('basements are left out', () => {
  const floors = ['B2', 'b1', '1', 'Lobby'].map((name) => ({ floor: { id: name, name } }))
  const building = { id: 'b', name: '1号楼' } as Building
  expect(floorsAboveGround(building, floors as BuildingWithFloors['floors'])).toEqual([
    floor('1'),
    floor('Lobby'),
  ])
})

test.each([
  [0, undefined],
  [1, '0'],
  [2, '0'],
  [3, '1'],
  [4, '1'],
  [5, '2'],
])('the middle one of %i floors is %s', (count, middle) => {
  const floors = Array.from({ length: count }, (_, index) => floor(String(index)))
  expect(middleFloor(floors)?.floorName).toBe(middle)
})

test.each([
  ['the one after it', '2', ['1', '2', '3'], '3'],
  ['the first after the last', '3', ['1', '2', '3'], '1'],
  ['none when it is the only one', '1', ['1'], undefined],
  ['none when it is not in the list', '9', ['1', '2'], undefined],
])('the next site is %s', (_, current, ids, next) => {
  const lbsList = ids.map((lbsId) => ({ lbsId }))
  expect(siteAfter(current, { available: true, superAccess: true, lbsList })).toBe(next)
  expect(siteAfter(current, { available: true, lbsList })).toBeUndefined()
})
