import { beforeAll, expect, test } from 'vitest'
import { loadPack } from '@/lang'
import { formatPosition } from './position'

beforeAll(() => loadPack('zh'))

test.each([
  [undefined, 'APARTMENT', ''],
  [{ buildingName: '1号楼', area: '', roomName: '1203' }, 'APARTMENT', '公寓 1号楼-1203'],
  [{ buildingName: '1号楼', area: 'A区', roomName: '1203' }, undefined, '1号楼-A区'],
  [{ buildingName: '1号楼' }, undefined, '1号楼'],
] as const)('the position %o in the format %s', (position, format, shown) => {
  expect(formatPosition(position, format)).toBe(shown)
})
