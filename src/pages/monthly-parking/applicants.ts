import { getProjectDetail, getRoomDetail } from '@/apis/hiveView'
import { getAuthList } from '@/apis/profile'
import { isOfCurrentProject, isVerified } from '@/app/identities'
import { t } from '@/lang'
import type { CustomerIdentity } from '@/store/records'

/** The identities for which the user may have a parking card at the current site. */
export async function findApplicants(): Promise<CustomerIdentity[]> {
  const identities = await getAuthList()
  return identities.filter((identity) => isVerified(identity) && isOfCurrentProject(identity))
}

/** The user's identity at the tenant that a card belongs to. Rejects with words for the user where there is none. */
export async function identityAt(tenantId: string): Promise<CustomerIdentity> {
  const identities = tenantId ? await getAuthList() : []
  const found = identities.find((identity) => isVerified(identity) && identity.companyNumber === tenantId)
  if (!found) throw new Error(t('pages.packageParking.service.verifiedMemberOnly'))
  return found
}

/** The company, or who rents the flat. */
export async function tenantIdOf({
  auditType,
  companyNumber,
  roomNumber,
}: CustomerIdentity): Promise<string> {
  if (auditType !== 'APARTMENT') return companyNumber
  return (await getRoomDetail({ roomId: roomNumber })).tenant?.id ?? ''
}

/** The project's first car park, whose company sends the invoice. Rejects with words for the user where there is none. */
export async function carParkOf({ projectId }: Pick<CustomerIdentity, 'projectId'>): Promise<string> {
  const { buildings } = await getProjectDetail({ projectId })
  const carPark = buildings.find(({ formats }) => formats === 'PARKING')
  if (!carPark) throw new Error(t('pages.packageParking.application.noParkingBuildingToast'))
  return carPark.id
}
