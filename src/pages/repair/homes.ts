import type { ResultPage } from '@/apis/config/resultPage'
import { getAuthList } from '@/apis/profile'
import type { RepairOrder } from '@/apis/repair'
import { isCurrent, isOfCurrentProject, keepHomes } from '@/app/user/identities'
import { useAppStore } from '@/store/app'
import type { CustomerIdentity } from '@/store/records'

/**
 * Loads the user's homes for all repair pages. Returns true if they have an identity in the current project; a pending
 * one is enough.
 */
export async function checkIdentities(): Promise<boolean> {
  const identities = await currentIdentities()
  const kept = keepHomes(identities)
  // Only waits if the user's homes have changed: the pages need the new ones.
  if (hasHomes() && homesHere(identities) === homesHere()) kept.catch(() => undefined)
  else await kept
  return identities.some(isOfCurrentProject)
}

const currentIdentities = async () => (await getAuthList()).filter(isCurrent)

/** The ids of the homes at the current site. */
function homesHere(identities: readonly CustomerIdentity[] = useAppStore().myAuthListApartment): string {
  const { lbsId } = useAppStore()
  const homes = identities.filter((home) => home.auditType !== 'OFFICE' && home.lbsId === lbsId)
  return homes.map(({ id }) => id).join()
}

/** False after a reload, or if the store doesn't have the homes of this site yet. */
const hasHomes = () => homesHere() !== ''

export async function findHomes(): Promise<void> {
  if (!hasHomes()) await checkIdentities()
}

/** The property's phone number for a home. */
export interface Hotline {
  /** The building and the room. */
  place: string
  phone: string
}

/** Returns one hotline for each building that has a number. */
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

/** Requests orders by the user's homes. Without homes, returns none: the service would return everybody's orders. */
export async function ordersAtHome(
  ask: (homes: { roomId: string[]; lbsId: string }) => Promise<ResultPage<RepairOrder>>,
): Promise<ResultPage<RepairOrder>> {
  // Only waits for the rooms. What the buildings offer isn't needed here.
  if (!hasHomes()) keepHomes(await currentIdentities()).catch(() => undefined)
  const { myAuthListApartmentRoomId: roomId, lbsId } = useAppStore()
  return roomId.length > 0 ? ask({ roomId, lbsId }) : NO_ORDERS
}
