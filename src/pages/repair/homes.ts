import type { ResultPage } from '@/apis/config/resultPage'
import { getAuthList } from '@/apis/profile'
import type { RepairOrder } from '@/apis/repair'
import { isCurrent, isOfCurrentProject, keepHomes } from '@/app/identities'
import { useAppStore } from '@/store/app'
import type { CustomerIdentity } from '@/store/records'

/**
 * Asks anew where the user lives, for all repair pages. Answers whether he is known in the current project: to have
 * applied there is enough.
 */
export async function checkIdentities(): Promise<boolean> {
  const identities = await currentIdentities()
  const kept = keepHomes(identities)
  if (hasHomes(identities)) kept.catch(() => undefined)
  else await kept
  return identities.some(isOfCurrentProject)
}

const currentIdentities = async () => (await getAuthList()).filter(isCurrent)

/**
 * Whether the store knows the user's homes at this site: not after a reload, nor where he came to the site another way. Once
 * his `identities` are there, they may also tell of a home that is new, not yet approved or left.
 */
function hasHomes(identities: readonly CustomerIdentity[] = useAppStore().myAuthListApartment): boolean {
  const { myAuthListApartment, lbsId } = useAppStore()
  const homesHere = (all: readonly CustomerIdentity[]) =>
    all.filter((home) => home.auditType !== 'OFFICE' && home.lbsId === lbsId).map(({ id }) => id)
  const known = homesHere(myAuthListApartment)
  return known.length > 0 && known.join() === homesHere(identities).join()
}

export async function findHomes(): Promise<void> {
  if (!hasHomes()) await checkIdentities()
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
  // They wait for the rooms only. What the buildings offer is nothing to them.
  if (!hasHomes()) keepHomes(await currentIdentities()).catch(() => undefined)
  const { myAuthListApartmentRoomId: roomId, lbsId } = useAppStore()
  return roomId.length > 0 ? ask({ roomId, lbsId }) : NO_ORDERS
}
