import type { IdentityRequest } from '@/apis/profile'
import { tracker } from '@/app/tracking'
import { isTextRecord } from '@/platform/shapes'
import { useAppStore } from '@/store/app'
import type { CustomerIdentity } from '@/store/records'

/*
 * The identity pages report their steps to the analytics service as one event. Where the user came from goes with him
 * from page to page, as the JSON text `sourceData`.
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

/** Anybody can write an address. */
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

/** Who applies, and for which place. The forms for homes don't ask for his number. */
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

/** Of those who prove by e-mail where they work. The code is nobody's business. */
const proofFields = ({ auditType, companyName, gender = 0, email, birthday }: IdentityRequest) => ({
  gender: String(gender),
  email,
  birthday,
  ...(auditType === 'OFFICE' && { company_name: companyName }),
  ...(auditType === 'RETAIL' && { shop_name: companyName }),
})
