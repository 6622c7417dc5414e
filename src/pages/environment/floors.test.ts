import { expect, test } from 'vitest'
import type { TenantDetail } from '@/store/records'
import { officeFloors } from './floors'

function tenant(projectId: string, floors: [buildingId: string, name: string][]): TenantDetail {
  return {
    project: { id: projectId },
    floors: floors.map(([buildingId, name]) => ({ id: `${buildingId}-${name}`, name, buildingId })),
    buildings: [
      { id: 'tower', name: 'A', formats: 'OFFICE' },
      { id: 'flats', name: 'B', formats: 'APARTMENT' },
    ],
  } as TenantDetail
}

test('each office floor of the project is offered once', () => {
  const tenants = [
    tenant('100', [
      ['tower', '5'],
      ['flats', '2'],
      ['gone', '9'],
    ]),
    tenant('100', [
      ['tower', '5'],
      ['tower', '6F'],
    ]),
    tenant('200', [['tower', '7']]),
    tenant('100', []),
  ]
  expect(officeFloors(tenants, '100')).toEqual([
    { floorName: 'A-F5', projectId: '100', buildingId: 'tower', floorId: 'tower-5' },
    { floorName: 'A-F6', projectId: '100', buildingId: 'tower', floorId: 'tower-6F' },
  ])
})
