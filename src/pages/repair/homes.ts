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
  // A home that is new or was left changes what the pages offer.
  if (hasHomes() && homesHere(identities) === homesHere()) kept.catch(() => undefined)
  else await kept
  return identities.some(isOfCurrentProject)
}

const currentIdentities = async () => (await getAuthList()).filter(isCurrent)

/** Ids of the homes at this site. */
function homesHere(identities: readonly CustomerIdentity[] = useAppStore().myAuthListApartment): string {
  const { lbsId } = useAppStore()
  const homes = identities.filter((home) => home.auditType !== 'OFFICE' && home.lbsId === lbsId)
  return homes.map(({ id }) => id).join()
}

/** After a reload, or at a site that the user came to another way, the store doesn't know his homes there yet. */
const hasHomes = () => homesHere() !== ''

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
