import type { IdentityRequest } from '@/apis/profile'
import { tracker } from '@/app/reports/tracking'
import { isTextRecord } from '@/platform/shapes'
import { useAppStore } from '@/store/app'
import type { CustomerIdentity } from '@/store/records'

/*
 * Reports the steps of the identity pages as one event. The pages pass on where the user came from, as the JSON text
 * `sourceData`.
 */

type Step = keyof typeof STEPS

const STEPS = {
  add: 97,
  chooseType: 98,
  goOnByEmail: 99,
  submit: 100,
  askToDelete: 101,
  delete: 102,
  searchCompany: 103,
  findCompanies: 104,
  chooseCompany: 105,
  askForCode: 106,
  renew: 107,
  succeed: 200,
  fail: 400,
  askForList: 600,
  showList: 700,
}

export function writeOrigin(sourceType: string, sourceId = ''): string {
  return JSON.stringify({ sourceType, sourceId, souceName: sourceType === '首页' ? '功能球' : '' })
}

export function reportStep(step: Step, sourceData = '{}', fields: Record<string, unknown> = {}): void {
  const { sourceType = '', sourceId, souceName } = readOrigin(sourceData)
  tracker('Identity_authentication').track(STEPS[step], {
    ...fields,
    source_type: sourceType,
    ...(sourceId && { source_id: sourceId }),
    ...(sourceType === '首页' && { source_name: souceName }),
  })
}

/** The text comes from an address, so it may be anything. */
function readOrigin(sourceData: string): Partial<Record<string, string>> {
  try {
    const origin: unknown = JSON.parse(sourceData)
    return isTextRecord(origin) ? origin : {}
  } catch {
    return {}
  }
}

export function currentSite() {
  const { lbsId, lbsName } = useAppStore()
  return { project_lbs_id: lbsId, project_lbs_name: lbsName }
}

export function identityFields(identity: CustomerIdentity): Record<string, unknown> {
  const { auditType, companyName, companyNumber } = identity
  return {
    item_id: identity.id,
    name: identity.userName,
    mobile: identity.mobile,
    gender: String(identity.gender),
    email: identity.email,
    title: identity.position,
    project_id: identity.projectId,
    project_name: identity.projectName,
    building_id: identity.buildingNumber,
    floor_id: identity.floorId,
    ...(auditType === 'OFFICE' && { company_name: companyName, company_id: companyNumber }),
    ...(auditType === 'RETAIL' && { shop_name: companyName, shop_id: companyNumber }),
  }
}

const DUTIES: Partial<Record<string, string>> = { 1: '一般员工', 2: '总监级', 3: '总经理级' }

const user = () => useAppStore().userInfo.data

/** Returns the applicant and the place. Forms for homes don't ask for a phone number. */
export function applicantFields(request: IdentityRequest, projectName: string): Record<string, unknown> {
  return {
    ...useAppStore().identityAuthTrackObj,
    name: request.userName,
    mobile: request.mobile || user()?.phoneNumber,
    project_id: request.projectId,
    project_name: projectName,
    building_id: request.buildingNumber,
    building_name: request.buildingName,
  }
}

export function applicationFields(request: IdentityRequest, projectName: string): Record<string, unknown> {
  const { auditType, position = '' } = request
  return {
    ...applicantFields(request, projectName),
    ...currentSite(),
    audittype: auditType,
    gender: String(user()?.gender ?? 0),
    title: DUTIES[position],
    ...(request.verifyCode !== undefined && proofFields(request)),
  }
}

/** Returns the fields of an e-mail verification, without the code. */
const proofFields = ({ auditType, companyName, gender = 0, email, birthday }: IdentityRequest) => ({
  gender: String(gender),
  email,
  birthday,
  ...(auditType === 'OFFICE' && { company_name: companyName }),
  ...(auditType === 'RETAIL' && { shop_name: companyName }),
})
