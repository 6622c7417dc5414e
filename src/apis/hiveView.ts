import type { Format } from '@/environment/formats'
import type {
  ApplicationConfiguration,
  Brand,
  Building,
  Floor,
  Lbs,
  Project,
  Room,
  TenantDetail,
} from '@/store/records'
import { path } from './config/path'
import { get, post } from './config/request'

const HIVE_VIEW = '/hive-view/v1'

const PUBLIC = { requireLogin: false }
const SILENT = { requireLogin: false, isHandleError: false }

export interface City {
  id: string
  name: string
  cityCode: string
  /** Missing where the operator hasn't given one. */
  pinyinAbbreviation?: string | null
}

export interface CityEntry {
  city: City
  /** Missing in a city without sites. */
  lbs?: Lbs[]
  centers: Project[]
}

export interface LbsDetail<BuildingEntry = Building> {
  lbs: Lbs
  city: City
  project: Project
  buildings: BuildingEntry[]
}

export interface BuildingDetail {
  building: Building
  applicationConfiguration: ApplicationConfiguration
  /** What the building asks its temporary visitors for. */
  visitorConfig?: {
    nameRequired: boolean
    identificationNumRequired: boolean
    contactWayRequired: boolean
    weChatChannelStatus: 'OPEN' | 'CLOSE'
  }
}

export interface BuildingWithFloors extends BuildingDetail {
  floors: { floor: Floor; rooms: Room[] }[]
}

export interface ProjectDetail {
  project: Project
  buildings: Building[]
}

export interface RoomDetail {
  project: Project
  building: Building
  floor: Floor
  room: Room
  /** Who rents the room. */
  tenant?: Pick<TenantDetail['tenant'], 'id'>
}

type ContractStatus = '' | 'ALL'

/** All cities, or those with a site of that name. */
export async function getLbsCity(body: { lbsName?: string; lbsEnglishName?: string }) {
  return post.list<CityEntry>(`${HIVE_VIEW}/hiveas/v2/cities`, body, PUBLIC)
}

/** A site by its id, or the sites of an official account. */
export async function getLbsDetail(body: { id: string } | { weChatOfficialAccountsAppId: string }) {
  const url = `${HIVE_VIEW}/hiveas/lbs`
  return post.list<LbsDetail<{ building: Building }>>(url, body, PUBLIC)
}

/** A site by its id, or the sites and buildings where an identity can be had. */
export async function getLbsDetailAPI(
  query:
    | { lbsId: string; needCity: 1 }
    | { formats: Format; projectId: string; buildingFormats: Format; identityAuthenticationSwitch?: true },
) {
  const config = { requireLogin: false, skipCodeCheck: true }
  return get.list<LbsDetail>(`${HIVE_VIEW}/hiveas/lbs`, query, config)
}

export async function getLbsListByProjectId(query: { projectId: string }) {
  return get.list<Pick<LbsDetail, 'lbs'>>(`${HIVE_VIEW}/hiveas/lbs`, query, PUBLIC)
}

export async function getBrandDetail(body: { id: string }) {
  return post.list<{ brand: Brand }>(`${HIVE_VIEW}/hiveas/v2/brands`, body, PUBLIC)
}

/** The texts of the agreements come only when they are asked for. */
export async function getBrandDetailV2({
  brandId,
  needProtocolAndPrivacyPolicy,
}: {
  brandId: string
  needProtocolAndPrivacyPolicy: boolean
}) {
  const query = needProtocolAndPrivacyPolicy ? { brandId, needProtocolAndPrivacyPolicy } : { brandId }
  return get.list<{ brand: Brand }>(`${HIVE_VIEW}/hiveas/brand`, query, PUBLIC)
}

export async function getProjectDetail(query: { projectId: string }) {
  return get.record<ProjectDetail>(`${HIVE_VIEW}/hiveas/project`, query, SILENT)
}

export async function getBuilding({ buildingId }: { buildingId: string }) {
  const url = `${HIVE_VIEW}/hiveas/v2/building`
  return get.record<BuildingWithFloors>(url, { buildingId }, SILENT)
}

export async function getBuildingById({ id }: { id: string }) {
  return get.record<BuildingDetail>(HIVE_VIEW + path`/building/${id}`, undefined, SILENT)
}

export async function getBuildingDataByIds({
  buildingIds,
  onlyBuilding,
}: {
  buildingIds: string[]
  onlyBuilding: '0' | '1'
}) {
  if (buildingIds.length === 0) return []
  return get.list<BuildingDetail>(HIVE_VIEW + path`/building/list/${buildingIds}`, { onlyBuilding }, PUBLIC)
}

export async function getBuildingDataByIdsAPI(ids: string[]) {
  if (ids.length === 0) return []
  const url = HIVE_VIEW + path`/hiveas/v2/building/list/${ids}`
  return get.list<{ building: Building }>(url, undefined, PUBLIC)
}

export async function getTenant(query: { id: string; contractStatus?: ContractStatus }) {
  return get.record<TenantDetail>(`${HIVE_VIEW}/hiveas/v2/tenant`, query)
}

export async function getTenants(ids: string[]) {
  if (ids.length === 0) return []
  return get.list<TenantDetail>(HIVE_VIEW + path`/hiveas/v2/tenant/list/${ids}`)
}

export async function getTenantsByContractStatus(ids: string[], contractStatus: ContractStatus) {
  if (ids.length === 0) return []
  const url = HIVE_VIEW + path`/hiveas/v2/tenant/list/${ids}`
  return get.list<TenantDetail>(url, { contractStatus })
}

export async function getTenantsBuilding(buildingIds: string[]) {
  const url = HIVE_VIEW + path`/hiveas/v2/tenant/all?buildingIds=${buildingIds}`
  return get.list<TenantDetail>(url, undefined, PUBLIC)
}

/** The tenants of a building to whom people can bind themselves. */
export async function getOnlyTenantAll(query: { buildingIds: string; onlyTenant: 0 | 1; status: 'ENABLE' }) {
  return get.list<TenantDetail>(`${HIVE_VIEW}/hiveas/tenant`, query)
}

export async function getTenantsByBuildingId({ buildingIds }: { buildingIds: string[] }) {
  const url = HIVE_VIEW + path`/hiveas/tenant?buildingIds=${buildingIds}`
  return get.list<TenantDetail>(url, undefined, PUBLIC)
}

export async function getRoomDetail({ roomId }: { roomId: string }) {
  return get.record<RoomDetail>(`${HIVE_VIEW}/hiveas/v2/room`, { roomId }, PUBLIC)
}

/** `ids`: one room, or several joined by ",". */
export async function getRoomDelByRoomId(query: { ids: string }) {
  return get.list<RoomDetail>(`${HIVE_VIEW}/hiveas/room`, query)
}
