import { expect, test } from 'vitest'
import { floorLabel } from './floorLabel'

test('a floor is written with one F', () => {
  const floor = { buildingId: '', buildingName: '1号楼', floorId: '' }
  expect(['12', '12F'].map((floorName) => floorLabel({ ...floor, floorName }))).toEqual([
    '1号楼-12F',
    '1号楼-12F',
  ])
})
