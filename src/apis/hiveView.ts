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
import { get, post, type ResponseEnvelope } from './config/request'

const HIVE_VIEW = '/hive-view/v1'

const PUBLIC = { requireLogin: false } as const
const SILENT = { requireLogin: false, isHandleError: false } as const

export interface City {
  id: string
  name: string
  cityCode: string
  pinyinAbbreviation: string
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
  return post<ResponseEnvelope<CityEntry[]>>(`${HIVE_VIEW}/hiveas/v2/cities`, body, PUBLIC)
}

/** A site by its id, or the sites of an official account. */
export async function getLbsDetail(body: { id: string } | { weChatOfficialAccountsAppId: string }) {
  const url = `${HIVE_VIEW}/hiveas/lbs`
  return post<ResponseEnvelope<LbsDetail<{ building: Building }>[]>>(url, body, PUBLIC)
}

/** A site by its id, or the sites and buildings where an identity can be had. */
export async function getLbsDetailAPI(
  query:
    | { lbsId: string; needCity: 1 }
    | { formats: Format; projectId: string; buildingFormats: Format; identityAuthenticationSwitch?: true },
) {
  const config = { requireLogin: false, skipCodeCheck: true } as const
  return get<LbsDetail[]>(`${HIVE_VIEW}/hiveas/lbs`, query, config)
}

export async function getLbsListByProjectId(query: { projectId: string }) {
  return get<Pick<LbsDetail, 'lbs'>[]>(`${HIVE_VIEW}/hiveas/lbs`, query, PUBLIC)
}

export async function getBrandDetail(body: { id: string }) {
  return post<ResponseEnvelope<{ brand: Brand }[]>>(`${HIVE_VIEW}/hiveas/v2/brands`, body, PUBLIC)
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
  return get<{ brand: Brand }[]>(`${HIVE_VIEW}/hiveas/brand`, query, PUBLIC)
}

export async function getProjectDetail(query: { projectId: string }) {
  return get<ResponseEnvelope<ProjectDetail>>(`${HIVE_VIEW}/hiveas/project`, query, SILENT)
}

export async function getBuilding({ buildingId }: { buildingId: string }) {
  const url = `${HIVE_VIEW}/hiveas/v2/building`
  return get<ResponseEnvelope<BuildingWithFloors>>(url, { buildingId }, SILENT)
}

export async function getBuildingById({ id }: { id: string }) {
  return get<BuildingDetail>(HIVE_VIEW + path`/building/${id}`, undefined, SILENT)
}

export async function getBuildingDataByIds({
  buildingIds,
  onlyBuilding,
}: {
  buildingIds: string[]
  onlyBuilding: '0' | '1'
}) {
  return get<BuildingDetail[]>(HIVE_VIEW + path`/building/list/${buildingIds}`, { onlyBuilding }, PUBLIC)
}

export async function getBuildingDataByIdsAPI(ids: string[]) {
  const url = HIVE_VIEW + path`/hiveas/v2/building/list/${ids}`
  return get<ResponseEnvelope<{ building: Building }[]>>(url, undefined, PUBLIC)
}

export async function getTenant(query: { id: string; contractStatus?: ContractStatus }) {
  return get<ResponseEnvelope<TenantDetail>>(`${HIVE_VIEW}/hiveas/v2/tenant`, query)
}

export async function getTenants(ids: string[]) {
  return get<ResponseEnvelope<TenantDetail[]>>(HIVE_VIEW + path`/hiveas/v2/tenant/list/${ids}`)
}

export async function getTenantsByContractStatus(ids: string[], contractStatus: ContractStatus) {
  const url = HIVE_VIEW + path`/hiveas/v2/tenant/list/${ids}`
  return get<ResponseEnvelope<TenantDetail[]>>(url, { contractStatus })
}

export async function getTenantsBuilding(buildingIds: string[]) {
  const url = HIVE_VIEW + path`/hiveas/v2/tenant/all?buildingIds=${buildingIds}`
  return get<ResponseEnvelope<TenantDetail[]>>(url, undefined, PUBLIC)
}

/** The tenants of a building to whom people can bind themselves. */
export async function getOnlyTenantAll(query: { buildingIds: string; onlyTenant: 0 | 1; status: 'ENABLE' }) {
  return get<TenantDetail[]>(`${HIVE_VIEW}/hiveas/tenant`, query)
}

export async function getTenantsByBuildingId({ buildingIds }: { buildingIds: string[] }) {
  const url = HIVE_VIEW + path`/hiveas/tenant?buildingIds=${buildingIds}`
  return get<TenantDetail[]>(url, undefined, PUBLIC)
}

export async function getRoomDetail({ roomId }: { roomId: string }) {
  return get<ResponseEnvelope<RoomDetail>>(`${HIVE_VIEW}/hiveas/v2/room`, { roomId }, PUBLIC)
}

/** `ids`: one room, or several joined by ",". */
export async function getRoomDelByRoomId(query: { ids: string }) {
  return get<RoomDetail[]>(`${HIVE_VIEW}/hiveas/room`, query)
}
