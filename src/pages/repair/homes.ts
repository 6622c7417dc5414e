import { getAuthList } from '@/apis/profile'
import { isOfCurrentProject, isVerified, keepHomes } from '@/app/identities'
import { useAppStore } from '@/store/app'

/** Asks anew where the user lives, for all repair pages. Answers whether he is known in the current project. */
export async function checkIdentities(): Promise<boolean> {
  const identities = await getAuthList()
  await keepHomes(identities)
  return identities.some((identity) => isVerified(identity) && isOfCurrentProject(identity))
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
