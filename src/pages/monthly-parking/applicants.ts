import { getProjectDetail, getRoomDetail } from '@/apis/hiveView'
import type { MonthParkingCard } from '@/apis/monthlyParking'
import { getAuthList } from '@/apis/profile'
import { isOfCurrentProject, isRented, isVerified } from '@/app/user/identities'
import { t } from '@/lang'
import type { CustomerIdentity } from '@/store/records'

/** Returns the identities for which the user can have a parking card at the current site. */
export async function findApplicants(): Promise<CustomerIdentity[]> {
  const identities = await getAuthList()
  return identities.filter((identity) => isVerified(identity) && isOfCurrentProject(identity))
}

/** Cards are listed by site, so only orders name their project. */
type Card = Pick<MonthParkingCard, 'tenantId' | 'applyType'> & { projectId?: string }

/**
 * Returns the identity that a card belongs to. Rejects with a text for the user if there is none. For homes without a
 * tenant the project decides. A company may rent offices and homes, in several projects.
 */
export async function holderOf({ tenantId, applyType, projectId }: Card): Promise<CustomerIdentity> {
  const isInProject = (identity: CustomerIdentity) =>
    projectId ? identity.projectId === projectId : isOfCurrentProject(identity)
  const identities = (await getAuthList()).filter(
    (identity) =>
      isVerified(identity) &&
      (isRented(tenantId)
        ? identity.companyNumber === tenantId
        : identity.auditType !== 'OFFICE' && isInProject(identity)),
  )
  const ofItsKind = identities.filter(({ auditType }) => auditType === applyType)
  const found = ofItsKind.find(isInProject) ?? ofItsKind[0] ?? identities[0]
  if (!found) throw new Error(t('pages.packageParking.service.verifiedMemberOnly'))
  return found
}

/** Returns the id of the company, or of the tenant of the home. */
export async function tenantIdOf({
  auditType,
  companyNumber,
  roomNumber,
}: CustomerIdentity): Promise<string> {
  if (auditType !== 'APARTMENT') return companyNumber
  return (await getRoomDetail({ roomId: roomNumber })).tenant?.id ?? ''
}

/**
 * Returns the project's first car park, whose company issues the invoice. Rejects with a text for the user if there is
 * none.
 */
export async function carParkOf({ projectId }: Pick<CustomerIdentity, 'projectId'>): Promise<string> {
  const { buildings } = await getProjectDetail({ projectId })
  const carPark = buildings.find(({ formats }) => formats === 'PARKING')
  if (!carPark) throw new Error(t('pages.packageParking.application.noParkingBuildingToast'))
  return carPark.id
}
