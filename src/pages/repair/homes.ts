import type { ResultPage } from '@/apis/config/resultPage'
import { getAuthList } from '@/apis/profile'
import type { RepairOrder } from '@/apis/repair'
import { isCurrent, isOfCurrentProject, keepHomes } from '@/app/identities'
import { useAppStore } from '@/store/app'

/**
 * Asks anew where the user lives, for all repair pages. Answers whether he is known in the current project: to have
 * applied there is enough.
 */
export async function checkIdentities(): Promise<boolean> {
  const identities = (await getAuthList()).filter(isCurrent)
  await keepHomes(identities)
  return identities.some(isOfCurrentProject)
}

/** After a reload, or at a site that the user came to another way, the store doesn't know his homes there yet. */
export async function findHomes(): Promise<void> {
  const store = useAppStore()
  if (!store.myAuthListApartment.some(({ lbsId }) => lbsId === store.lbsId)) await checkIdentities()
}

/** By which the property can be called from a home. */
export interface Hotline {
  /** Building and room. */
  place: string
  phone: string
}

/** One for each building that has a number. */
export function hotlines(): Hotline[] {
  const known = new Set<string>()
  return useAppStore().propertyManagementTelephone.flatMap(({ add, phone, buildingId }) => {
    if (!phone || known.has(buildingId)) return []
    known.add(buildingId)
    return { place: add.split('-').slice(0, 2).join('-'), phone }
  })
}

const NO_ORDERS: ResultPage<RepairOrder> = {
  content: [],
  first: true,
  last: true,
  totalPages: 0,
  totalElements: 0,
}

/** Orders are asked for by homes. Without any there are none, and the service isn't asked for those of everybody. */
export async function ordersAtHome(
  ask: (homes: { roomId: string[]; lbsId: string }) => Promise<ResultPage<RepairOrder>>,
): Promise<ResultPage<RepairOrder>> {
  await findHomes()
  const { myAuthListApartmentRoomId: roomId, lbsId } = useAppStore()
  return roomId.length > 0 ? ask({ roomId, lbsId }) : NO_ORDERS
}
