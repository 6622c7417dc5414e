import { amountOf } from '@/utils/money'
import { path } from './config/path'
import { del, get } from './config/request'
import { mapPage } from './config/resultPage'

const ROBOT = '/robot-integration/v1/robot'
const POINTS = '/robot-integration/v1/point'

/** The company that runs the robots. Empty for delivery robots. */
export type RobotSupplier = '' | 'YOGO_FOOD_DELIVERY' | 'YOGO_RECOVERY'

/** The user's permission for a supplier to identify them. */
export interface RobotAuthorization {
  id: string
  supplier: Exclude<RobotSupplier, ''>
  projectName?: string
}

export interface RobotEnterprise {
  id: string
  name: string
}

/** The points that the user has earned by recycling. */
export interface RobotPoints {
  points?: number
  /** Their value in yuan. */
  amounts?: number
}

export interface RobotPointsRecord {
  pointChangeType: string
  /** Negative when points were taken away. */
  changeValue?: number
  createTime?: string
  reason: string
}

type AtBuildings = { projectId: string; buildingIds?: string[] }

export async function getRobotAuthStatus(projectId: string, supplier: RobotSupplier) {
  return get.yes(`${ROBOT}/auth-status`, { projectId, supplier })
}

/** Gives the supplier the user's permission. */
export async function getRobotAuth(projectId: string, projectName: string, supplier: RobotSupplier) {
  return get.yes(`${ROBOT}/auth`, { projectId, projectName, supplier })
}

/** Returns the address of the supplier's web page. */
export async function getRobotSignWithBuildingIds(query: AtBuildings & { supplier: RobotSupplier }) {
  return get.value<string>(`${ROBOT}/signWithBuildingIds`, withJoinedIds(query))
}

export async function getRobotPurchaseBuildingIds(query: AtBuildings) {
  return get.list<RobotEnterprise>(`${ROBOT}/purchaseBuildingIds`, withJoinedIds(query))
}

/** Leaves the field out if there are no buildings. */
function withJoinedIds(query: AtBuildings) {
  return { ...query, buildingIds: query.buildingIds?.join(',') || undefined }
}

export async function getRobotCancel(id: string) {
  return del.done(ROBOT + path`/cancel?id=${id}`)
}

export async function getRobotAuthList() {
  return get.list<RobotAuthorization>(`${ROBOT}/auth-list`)
}

/** Returns the agreement as HTML. */
export async function getRobotServiceAgreement(projectId: string) {
  return get.value<string>(`${ROBOT}/agreement`, { projectId })
}

export async function getUserPoint() {
  return (await get.optional<RobotPoints>(`${POINTS}/user`)) ?? {}
}

export async function getPointRecordList(query: { page: number; size: number }) {
  const records = await get.page<Partial<RobotPointsRecord>>(`${POINTS}/record/user/list`, query)
  return mapPage(records, (record): RobotPointsRecord => ({
    pointChangeType: '',
    reason: '',
    ...record,
    changeValue: amountOf(record.changeValue),
  }))
}
