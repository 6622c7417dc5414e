import { shallowRef } from 'vue'
import { getProjectDetail } from '@/apis/hiveView'
import { getRobotAuth, getRobotSignWithBuildingIds, type RobotSupplier } from '@/apis/robot'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { useAppStore } from '@/store/app'

/*
 * The robots of a project belong to suppliers, who serve the user on sites of their own once he lets them know him.
 */

export interface RobotService {
  supplier: RobotSupplier
  /** Where the robots may come to. */
  buildingIds: string[]
}

/** The service whose terms the user is asked to agree to. The pages that open features show the question. */
export const robotTerms = shallowRef<RobotService>()

/** The address of the supplier's site, which knows the user. */
export function robotSite({ supplier, buildingIds }: RobotService): Promise<string> {
  const { projectId } = useAppStore().lbsDefault
  return getRobotSignWithBuildingIds({ projectId, supplier, buildingIds })
}

/** Lets the supplier know the user from now on. Answers with its site, or with nothing when that was not recorded. */
export async function agreeToRobots(service: RobotService): Promise<string | undefined> {
  const { projectId } = useAppStore().lbsDefault
  const { project } = await getProjectDetail({ projectId })
  if (!(await getRobotAuth(projectId, project.name, service.supplier))) return undefined
  robotTerms.value = undefined
  showToast({ title: t('pages.tabbar.home.confirmAgree'), duration: 1500 })
  return robotSite(service)
}
