import { getAuthList } from '@/apis/profile'
import { stage } from '@/environment'
import { RUVO_MODEL_LBS, ZEO_MODEL_LBS } from '@/environment/projects'
import { useAppStore } from '@/store/app'
import { noCommonTrackFields } from '@/store/ofUser'
import type { CustomerIdentity } from '@/store/records'

const POSITIONS: Record<string, string> = { 1: '一般员工', 2: '总监级', 3: '总经理级' }
const POSITIONS_OF_HR: Record<string, string> = { 1: 'HR', 2: '行政人员', 3: '其他人员' }

/** Sets the event fields that describe the user at the current site. */
export async function executeCommonFieldsTrackObj(known?: CustomerIdentity[]): Promise<void> {
  const store = useAppStore()
  if (!store.isLogin) {
    store.commonFieldsTrackObj = noCommonTrackFields()
    return
  }
  const identities = known ?? (await getAuthList())
  const siteId = store.lbsDefault.id
  const atSite = identities.filter(
    ({ lbsId, auditType, isExpired }) => lbsId === siteId && auditType === 'OFFICE' && !isExpired,
  )
  const isHrSite = [RUVO_MODEL_LBS, ZEO_MODEL_LBS].some((sites) => sites[stage].office === siteId)
  const labels = isHrSite ? POSITIONS_OF_HR : POSITIONS
  store.commonFieldsTrackObj = {
    buildingUnits: atSite.flatMap(({ buildingName }) => buildingName || []).join(','),
    companyNames: atSite.flatMap(({ companyName }) => companyName || []).join(','),
    projectName: atSite.find(({ projectName }) => projectName)?.projectName ?? '',
    position: atSite.map(({ position }) => labels[position] ?? '').join(','),
    isAuthMobile: 1,
    isAuthIdentity: atSite.length > 0 ? 1 : 0,
  }
}
