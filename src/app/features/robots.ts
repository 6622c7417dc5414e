import { shallowRef } from 'vue'
import { getProjectDetail } from '@/apis/hiveView'
import { getRobotAuth, getRobotSignWithBuildingIds, type RobotSupplier } from '@/apis/robot'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { useAppStore } from '@/store/app'

/*
 * The robots of a project belong to suppliers with their own sites. The user has to agree before a supplier may identify
 * them.
 */

export interface RobotService {
  supplier: RobotSupplier
  /** The buildings that the robots can reach. */
  buildingIds: string[]
}

/** The service that is waiting for the user's consent. The pages that open features show the question. */
export const robotTerms = shallowRef<RobotService>()

/** Returns the address of the supplier's site, which identifies the user. */
export function robotSite(
  { supplier, buildingIds }: RobotService,
  { projectId } = useAppStore().lbsDefault,
): Promise<string> {
  return getRobotSignWithBuildingIds({ projectId, supplier, buildingIds })
}

/**
 * Stores the user's consent. Returns the address of the supplier's site, or undefined if the consent couldn't be stored.
 */
export async function agreeToRobots(service: RobotService): Promise<string | undefined> {
  // The user may follow a link to another site meanwhile.
  const site = useAppStore().lbsDefault
  const { project } = await getProjectDetail({ projectId: site.projectId })
  if (!(await getRobotAuth(site.projectId, project.name, service.supplier))) return undefined
  robotTerms.value = undefined
  showToast({ title: t('pages.tabbar.home.confirmAgree'), duration: 1500 })
  return robotSite(service, site)
}
