import { createPinia, setActivePinia } from 'pinia'
import { afterEach, expect, test, vi } from 'vitest'
import { siteReady } from '@/app/site/currentSite'
import { changeStage } from '@/environment'
import { useAppStore } from '@/store/app'
import type { Building, TenantDetail } from '@/store/records'
import { buildingToEnter, visitedFloors } from './reception'

vi.mock('@/app/site/currentSite')

afterEach(() => changeStage('dev'))

test.each<[what: string, linked: string | undefined, inUse: string[], building: string]>([
  ['the building that the link names', '7', ['1', '2'], '7'],
  ['the only building of the site', undefined, ['1'], '1'],
  ['no building if the site has several', undefined, ['1', '2'], ''],
])('in a release, the app registers visitors at %s', async (_, linked, inUse, building) => {
  setActivePinia(createPinia())
  const store = useAppStore()
  // Right after the start, the buildings are still loading.
  vi.mocked(siteReady).mockImplementation(async () => {
    store.currentLbsBuildings = [
      ...inUse.map((id) => ({ id }) as Building),
      { id: 'closed', status: 'DISABLE' } as Building,
    ]
    return true
  })
  expect(await buildingToEnter(linked)).toBe(store.temporaryVisitorSite)
  changeStage('prod')
  expect(await buildingToEnter(linked)).toBe(building)
})

test("a company's floors are in the order of its rooms, each once, with a name, and in the building", () => {
  const company = {
    rooms: ['6', '5', '6', 'nameless', 'elsewhere'].map((floorId) => ({ floorId })),
    floors: [
      { id: '5', name: '5F', buildingId: 'b' },
      { id: '6', name: '6F', buildingId: 'b' },
      { id: 'nameless', name: '', buildingId: 'b' },
      { id: 'elsewhere', name: '1F', buildingId: 'other' },
    ],
  } as unknown as TenantDetail
  expect(visitedFloors(company, 'b').map(({ name }) => name)).toEqual(['6F', '5F'])
})
