import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import type { MonthParkingOrderRequest } from '@/apis/monthlyParking'
import type { Format } from '@/environment/formats'
import { useAppStore } from '@/store/app'
import type { Lbs } from '@/store/records'
import { useCardRequest } from './useCardRequest'

const { redirectOrBackTo } = vi.hoisted(() => ({ redirectOrBackTo: vi.fn() }))
vi.mock('@/app/routing/navigation', () => {
  const navigation = { redirectTo: vi.fn(), redirectOrBackTo }
  return { useNavigation: () => navigation, navigationHere: () => navigation }
})
vi.mock('@/app/modal', () => ({ showModal: async () => 'confirm' }))
vi.mock('@/apis/hiveView', () => ({
  getLbsDetail: async ({ id }: Lbs) => [{ lbs: { id, name: `site ${id}` } }],
}))

test.each<[place: string, projectId: string, format: Format, site: string]>([
  ['at the current site', '1', 'OFFICE', 'current'],
  ["at the home's site, while the app is at an office of the project", '1', 'APARTMENT', 'own'],
  ["at the office's site, while the app is in another project", '2', 'OFFICE', 'own'],
])('a card %s is applied for and listed there', async (_, projectId, applyType, lbsId) => {
  setActivePinia(createPinia())
  useAppStore().lbsDefault = { id: 'current', projectId: '1', format: 'OFFICE', name: 'site current' } as Lbs
  const request = { projectId, applyType, lbsId: 'own' } as MonthParkingOrderRequest
  const send = vi.fn().mockRejectedValue({ isUndecided: true })
  await useCardRequest(async () => request, send).run()
  expect(send).toHaveBeenCalledExactlyOnceWith({ ...request, lbsId, lbsName: `site ${lbsId}` })
  expect(redirectOrBackTo).toHaveBeenCalledExactlyOnceWith('monthly-parking/order-list', { lbsId })
})
