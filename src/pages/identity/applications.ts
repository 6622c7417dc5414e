import { Abandoned, failureText, type CallFailure } from '@/apis/config/failures'
import { addAuthPoint, getAuthList, type IdentityRequest } from '@/apis/profile'
import type { IdentityDetail } from '@/apis/residence'
import { showModal } from '@/app/modal'
import { navigationHere } from '@/app/routing/navigation'
import { companyName } from '@/app/user/companyName'
import { isVerified } from '@/app/user/identities'
import { t, type TextKey } from '@/lang'
import type { IdentityForm } from '@/store/ofUser'
import type { CustomerUser, TenantDetail } from '@/store/records'
import { applicationFields, reportStep } from './identityReports'
import { isAtWork, themeOf } from './identityTypes'
import type { Named } from './places'

/*
 * The data that is sent when somebody applies for an identity.
 */

export type Applicant = Pick<IdentityForm, 'userName' | 'areaCode' | 'mobile'>

export interface Place {
  lbsId: string
  project: Named
  building: Named
}

export interface Company {
  tenant: TenantDetail['tenant']
  /** "1201,1202" */
  roomNumbers: string
  /** How the company verifies its employees. */
  way: TenantDetail['tenant']['identityAuthenticationWay']
}

const LONGEST_ADDRESS = 200

export function workApplication(
  auditType: 'OFFICE' | 'RETAIL',
  applicant: Applicant,
  { lbsId, project, building }: Place,
  { tenant, roomNumbers }: Company,
): IdentityForm {
  const isShop = auditType === 'RETAIL'
  const address = [project.name, building.name, roomNumbers].filter(Boolean).join('-')
  return {
    lbsId,
    auditType,
    ...applicant,
    buildingName: address.slice(0, LONGEST_ADDRESS),
    buildingNumber: building.id,
    buildingUnitNumber: building.id,
    companyName: isShop ? tenant.brandName : companyName(tenant),
    companyNumber: tenant.id,
    companyUnitNumber: isShop ? tenant.id : (tenant.roomIdSet[0] ?? ''),
    projectId: project.id,
  }
}

export interface Home extends Place {
  floor: Named
  room: Named
  /** "0" if the room has no tenant. */
  tenantId: string
}

export function homeApplication(
  auditType: 'APARTMENT' | 'RESIDENCE',
  userName: string,
  gender: CustomerUser['gender'] | undefined,
  { lbsId, project, building, floor, room, tenantId }: Home,
): IdentityRequest {
  return {
    lbsId,
    auditType,
    userName,
    buildingName: `${building.name}-${room.name}`,
    buildingNumber: building.id,
    companyNumber: tenantId,
    projectId: project.id,
    roomNumber: room.id,
    floorId: floor.id,
    gender,
    healthAuthority: 0,
    // The service fills in the rest.
    buildingUnitNumber: '',
    companyName: '',
    companyUnitNumber: '',
    position: '',
    email: '',
    areaCode: '',
    mobile: '',
  }
}

/** Renews an expired identity. Only the personal details can be changed. */
export function renewal(identity: IdentityDetail, applicant: Applicant): IdentityRequest {
  return { ...identity, companyUnitNumber: identity.companyNumber, ...applicant }
}

const REPEATED = '010023'
const APPLIED_BEFORE = [REPEATED, '105013', '105014']

/** The app's texts for the service's refusals of an e-mail verification. */
const REFUSALS: Partial<Record<string, TextKey>> = {
  [REPEATED]: 'pages.packageProfile.userAuth.bindAuth.emailRepeatErrInfo',
  '010022': 'pages.packageProfile.userAuth.bindAuth.codeInvalidErrInfo',
  '010026': 'pages.packageProfile.userAuth.bindAuth.codeWrongErrInfo',
  '105006': 'pages.packageProfile.userAuth.bindAuth.suffixErrInfo',
}

interface Circumstances {
  /** The id of the identity that is renewed, if any. */
  id?: string
  /** For reports. */
  projectName: string
  sourceData?: string
}

/** Sends an application. Tells the user if they have already applied. */
export async function apply(
  request: IdentityRequest,
  { id, projectName, sourceData }: Circumstances,
): Promise<void> {
  const { isHere } = navigationHere()
  const about = applicationFields(request, projectName)
  const isHome = !isAtWork(request.auditType)
  /** Reports also include what was wrong with an e-mail verification. */
  const proof = (reason: string) =>
    request.verifyCode ? { email_reson: reason, captcha_reason: reason } : undefined
  const reportSubmission = () => reportStep('submit', sourceData, { ...about, ...proof('') })

  // For homes, reports expect the submission after its result.
  if (!isHome) reportSubmission()
  try {
    // If the identity was renewed elsewhere meanwhile, another application would end it until somebody approves it.
    const renewed = id && (await getAuthList()).find((identity) => identity.id === id)
    if (renewed && isVerified(renewed)) throw { code: REPEATED } satisfies CallFailure
    await addAuthPoint(request, id)
    reportStep('succeed', sourceData, about)
    if (isHome) reportSubmission()
  } catch (failure) {
    const reason = failureText(failure)
    reportStep('fail', sourceData, { ...about, ...proof(reason), fail_reason: reason })
    const { code = '' } = failure as CallFailure
    if (isHome && !APPLIED_BEFORE.includes(code)) reportSubmission()
    const words = REFUSALS[code]
    const refusal = words ? { message: t(words) } : failure
    if (!APPLIED_BEFORE.includes(code) || !isHere()) throw refusal
    void showModal({
      title: t('pages.packageProfile.userAuth.bindAuth.repeatTitleText'),
      content: failureText(refusal),
      confirmText: t('pages.packageProfile.userAuth.bindAuth.repeatConfirmText'),
      showCancel: false,
      theme: themeOf(request.auditType),
    })
    throw new Abandoned()
  }
}
