import { sessionNumber } from '@/apis/config/tokens'
import { getBuildingDataByIds } from '@/apis/hiveView'
import type { Format } from '@/environment/formats'
import { useAppStore } from '@/store/app'
import type { CustomerIdentity } from '@/store/records'

type State = Pick<CustomerIdentity, 'status' | 'isExpired'>

/** Returns true for verified and pending identities; false for those that have expired, were left or rejected. */
export function isCurrent({ status, isExpired }: State): boolean {
  return !isExpired && (status === 1 || status === 2)
}

export function isVerified(identity: State): boolean {
  return identity.status === 2 && isCurrent(identity)
}

/** Returns true if the identity belongs to the current site's project and format. */
export function isOfCurrentProject({ auditType, projectId }: CustomerIdentity): boolean {
  const site = useAppStore().lbsDefault
  return auditType === site.format && projectId === site.projectId
}

export function isOfCurrentSite(identity: CustomerIdentity): boolean {
  return isOfCurrentProject(identity) && identity.lbsId === useAppStore().lbsDefault.id
}

/** False for homes without a tenant: the services send an empty id for them, or "0". */
export const isRented = (tenantId: string) => tenantId !== '' && tenantId !== '0'

const HOMES: readonly Format[] = ['APARTMENT', 'RESIDENCE']

/** Returns the formats in which the user has a verified identity, offices first and homes last. */
export function verifiedFormats(identities: readonly (State & { auditType: Format })[]): Format[] {
  const rank = (format: Format) => (format === 'OFFICE' ? 0 : HOMES.includes(format) ? 2 : 1)
  const verified = identities.filter(isVerified).map(({ auditType }) => auditType)
  return [...new Set(verified.filter(Boolean))].sort((one, other) => rank(one) - rank(other))
}

/**
 * Stores the homes and shops among these identities for the repair pages, whatever their status. The rooms are stored
 * first, because orders only need them. Data about the buildings is replaced as a whole, or stays if it can't be
 * loaded.
 */
export async function keepHomes(identities: readonly CustomerIdentity[]): Promise<void> {
  const session = sessionNumber()
  const homes = identities.filter(({ auditType }) => auditType !== 'OFFICE')
  useAppStore().myAuthListApartmentRoomId = homes.map(({ roomNumber }) => roomNumber).filter(Boolean)
  const buildingIds = [...new Set(homes.map(({ buildingNumber }) => buildingNumber))]
  const buildings = await getBuildingDataByIds({ buildingIds, onlyBuilding: '0' })
  const units = homes.map((home) => ({
    home,
    ...buildings.find(({ building }) => building.id === home.buildingNumber)?.applicationConfiguration,
  }))
  // Another user may have signed in meanwhile.
  if (session !== sessionNumber()) return
  const withRepairs = units.filter(({ propertyManagementRepairSwitch }) => propertyManagementRepairSwitch)
  Object.assign(useAppStore(), {
    myAuthListApartment: homes,
    myAuthListApartmentRepair: withRepairs.map(({ home }) => home),
    propertyManagementTelephone: withRepairs.map(({ home, propertyManagementTelephone = '' }) => ({
      add: home.buildingName,
      phone: propertyManagementTelephone,
      buildingId: home.buildingNumber,
    })),
  })
}
