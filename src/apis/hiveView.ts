/*
 * Requests cities, sites, brands, projects, buildings, tenants and rooms from one service and
 * returns them in a uniform shape. An exported function sends its query through `get` or `post`,
 * then passes the answer to one of the "complete" functions, which fill absent text fields with ''
 * and absent lists with []. These functions build on each other, so a room inside a tenant gets
 * the same defaults as a room requested on its own. Fields that are optional in the types stay
 * absent, and callers still have to check those. Nothing is cached here.
 */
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
import type { Sent } from './config/sent'

/**
 * Stays outside the `path` templates, which only receive the part of the address that contains
 * ids.
 */
const HIVE_VIEW = '/hive-view/v1'

/**
 * Requests that pass no options, such as `getTenant`, get the defaults of the request module
 * instead.
 */
const PUBLIC = { requireLogin: false }
const SILENT = { requireLogin: false, isHandleError: false }

export interface City {
  id: string
  name: string
  cityCode?: string
  /** Missing if the operator hasn't entered one. */
  pinyinAbbreviation?: string
}

export interface CityEntry {
  city: City
  /** Empty in a city without sites. */
  lbs: Lbs[]
  centers: Project[]
}

/**
 * The type parameter exists for `getLbsDetail`, whose answer wraps each building in an object of
 * its own.
 */
export interface LbsDetail<BuildingEntry = Building> {
  lbs: Lbs
  city: City
  project: Project
  buildings: BuildingEntry[]
}

export interface BuildingDetail {
  building: Building
  /** Missing if the building offers no services. */
  applicationConfiguration?: ApplicationConfiguration
  /** What temporary visitors of the building have to enter. */
  visitorConfig?: {
    nameRequired?: boolean
    identificationNumRequired?: boolean
    contactWayRequired?: boolean
    weChatChannelStatus?: 'OPEN' | 'CLOSE'
  }
}

export interface FloorWithRooms {
  floor: Floor
  /** Present if the building has floors that aren't residential. */
  publicFloor?: Floor['publicFloor']
  rooms: Room[]
}

export interface BuildingWithFloors extends BuildingDetail {
  floors: FloorWithRooms[]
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
  /** The tenant of the room. */
  tenant?: Pick<TenantDetail['tenant'], 'id'>
}

type ContractStatus = '' | 'ALL'

// --- Records as the service sends them -----------------------------------------------------------------------------

const completeProject = (project: Partial<Project> = {}): Project => ({ id: '', name: '', ...project })

/**
 * `cityCode` and `pinyinAbbreviation` get no default, so they stay undefined if the service leaves
 * them out.
 */
const completeCity = (city: Partial<City> = {}): City => ({ id: '', name: '', ...city })

/**
 * The defaults come before the spread, so they only apply to absent keys; a key sent as null stays
 * null. `brand` has to follow the spread: a site with the brand { id: '5' } gets { id: '5', name:
 * '' }, whereas a later spread would put the partial brand back.
 */
const completeSite = (site: Sent<Lbs, 'id'>): Lbs => ({
  name: '',
  englishName: '',
  projectId: '',
  format: '',
  lat: '',
  lng: '',
  address: '',
  ...site,
  brand: { id: '', name: '', ...site.brand },
})

interface SentBrand {
  brand: Sent<Brand, 'id'>
}

const completeBrandEntry = ({ brand }: SentBrand): { brand: Brand } => ({
  brand: { name: '', protocolName: '', privacyPolicyName: '', ...brand },
})

const completeBuilding = (building: Partial<Building> = {}): Building => ({
  id: '',
  name: '',
  projectId: '',
  lbsId: '',
  propertyManagementCo: '',
  propertyDeveloperCo: '',
  ...building,
})

const completeFloor = (floor: Partial<Floor> = {}): Floor => ({ id: '', name: '', buildingId: '', ...floor })

/** A building without floors may contain something other than a list. */
const listIn = <Item>(floors?: Item[]): Item[] => (Array.isArray(floors) ? floors : [])

const completeRoom = (room: Partial<Room> = {}): Room => ({
  id: '',
  roomNo: '',
  floorId: '',
  buildingName: '',
  ...room,
})

type SentCity = Partial<{ city: Partial<City>; lbs: Sent<Lbs, 'id'>[]; centers: Partial<Project>[] }>

/**
 * An entry without a city still yields one, with an empty id and name.
 */
const completeCityEntry = ({ city, lbs = [], centers = [] }: SentCity): CityEntry => ({
  city: completeCity(city),
  lbs: lbs.map(completeSite),
  centers: centers.map(completeProject),
})

const completeLbsDetail = ({ lbs, city, project, buildings = [] }: Sent<LbsDetail, 'lbs'>): LbsDetail => ({
  lbs: completeSite(lbs),
  city: completeCity(city),
  project: completeProject(project),
  buildings: buildings.map(completeBuilding),
})

/**
 * Keeps the other fields of the detail, such as `visitorConfig`, and its type. `building` comes
 * after the spread so that the completed building replaces the sent one.
 */
const completeBuildingDetail = <Detail extends Partial<BuildingDetail>>(detail: Detail) => ({
  ...detail,
  building: completeBuilding(detail.building),
})

/**
 * Unlike `completeBuildingDetail`, this passes on just the five named fields. A missing `tenant`
 * stays undefined, while the other four become records with empty ids.
 */
const completeRoomDetail = ({ project, building, floor, room, tenant }: Partial<RoomDetail>): RoomDetail => ({
  project: completeProject(project),
  building: completeBuilding(building),
  floor: completeFloor(floor),
  room: completeRoom(room),
  tenant,
})

/**
 * Only the tenant itself is certain to be there; the project and the lists around it may be
 * missing.
 */
type SentTenant = Partial<Omit<TenantDetail, 'tenant'>> & { tenant: Sent<TenantDetail['tenant'], 'id'> }

/**
 * The defaults in the parameter list cover lists that are absent. `floors` goes through `listIn`
 * instead, because it may also hold something that isn't a list, on which `map` would fail.
 */
const completeTenant = ({
  tenant,
  project,
  rooms = [],
  floors,
  buildings = [],
}: SentTenant): TenantDetail => ({
  tenant: {
    simpleName: '',
    englishName: '',
    brandName: '',
    buildingIdSet: [],
    floorIdSet: [],
    roomIdSet: [],
    ...tenant,
  },
  project: completeProject(project),
  rooms: rooms.map(completeRoom),
  floors: listIn(floors).map(completeFloor),
  buildings: buildings.map(completeBuilding),
})

// --- Requests ------------------------------------------------------------------------------------------------------

/** All cities, or those with a site of this name. */
export async function getLbsCity(body: { lbsName?: string; lbsEnglishName?: string }) {
  const entries = await post.list<SentCity>(`${HIVE_VIEW}/hiveas/v2/cities`, body, PUBLIC)
  return entries.map(completeCityEntry)
}

/** A site by its id, or the sites of an official account. */
export async function getLbsDetail(body: { id: string } | { weChatOfficialAccountsAppId: string }) {
  const url = `${HIVE_VIEW}/hiveas/lbs`
  const sites = await post.list<Sent<LbsDetail<{ building: Building }>, 'lbs'>>(url, body, PUBLIC)
  // Unwraps the buildings, so [{ building: { id: '7' } }] becomes [{ id: '7' }], the form that
  // `completeLbsDetail` expects. If there are none, `?.` leaves undefined, which that function
  // turns into an empty list.
  return sites.map(({ buildings, ...site }) =>
    completeLbsDetail({ ...site, buildings: buildings?.map(({ building }) => building) }),
  )
}

/** A site by its id, or the sites and buildings that accept applications for an identity. */
export async function getLbsDetailAPI(
  query:
    | { lbsId: string; needCity: 1 }
    | { formats: Format; projectId: string; buildingFormats: Format; identityAuthenticationSwitch?: true },
) {
  const config = { requireLogin: false, skipCodeCheck: true }
  const sites = await get.list<Sent<LbsDetail, 'lbs'>>(`${HIVE_VIEW}/hiveas/lbs`, query, config)
  return sites.map(completeLbsDetail)
}

export async function getLbsListByProjectId(query: { projectId: string }) {
  // The same address as in `getLbsDetailAPI`, but only the site of each entry is kept.
  const sites = await get.list<{ lbs: Sent<Lbs, 'id'> }>(`${HIVE_VIEW}/hiveas/lbs`, query, PUBLIC)
  return sites.map(({ lbs }) => ({ lbs: completeSite(lbs) }))
}

export async function getBrandDetail(body: { id: string }) {
  const entries = await post.list<SentBrand>(`${HIVE_VIEW}/hiveas/v2/brands`, body, PUBLIC)
  return entries.map(completeBrandEntry)
}

/** The texts of the agreements are only included on request. */
export async function getBrandDetailV2({
  brandId,
  needProtocolAndPrivacyPolicy,
}: {
  brandId: string
  needProtocolAndPrivacyPolicy: boolean
}) {
  // The flag is left out of the query when it is false, rather than sent as false.
  const query = needProtocolAndPrivacyPolicy ? { brandId, needProtocolAndPrivacyPolicy } : { brandId }
  const entries = await get.list<SentBrand>(`${HIVE_VIEW}/hiveas/brand`, query, PUBLIC)
  return entries.map(completeBrandEntry)
}

export async function getProjectDetail(query: { projectId: string }): Promise<ProjectDetail> {
  const url = `${HIVE_VIEW}/hiveas/project`
  // Both parts may be absent. The caller then gets a project with an empty id and an empty list of
  // buildings, not undefined.
  const { project, buildings = [] } = await get.record<Partial<ProjectDetail>>(url, query, SILENT)
  return { project: completeProject(project), buildings: buildings.map(completeBuilding) }
}

export async function getBuilding({ buildingId }: { buildingId: string }): Promise<BuildingWithFloors> {
  const url = `${HIVE_VIEW}/hiveas/v2/building`
  const detail = await get.record<Partial<BuildingWithFloors>>(url, { buildingId }, SILENT)
  // `...entry` carries over the remaining fields of a floor entry, such as `publicFloor`. An entry
  // without rooms gets an empty list.
  const floors = listIn(detail.floors).map(
    ({ floor, rooms = [], ...entry }: Partial<FloorWithRooms>): FloorWithRooms => ({
      ...entry,
      floor: completeFloor(floor),
      rooms: rooms.map(completeRoom),
    }),
  )
  // `floors` must come last, since the completed detail still contains the floors as the service
  // sent them.
  return { ...completeBuildingDetail(detail), floors }
}

export async function getBuildingById({ id }: { id: string }) {
  // The id is part of the address, so there is no query; the undefined below keeps the options in
  // third place.
  const url = HIVE_VIEW + path`/building/${id}`
  return completeBuildingDetail(await get.record<Partial<BuildingDetail>>(url, undefined, SILENT))
}

export async function getBuildingDataByIds({
  buildingIds,
  onlyBuilding,
}: {
  buildingIds: string[]
  onlyBuilding: '0' | '1'
}) {
  // Empty ids are dropped, and without any left no request is sent. The result can therefore be
  // shorter than `buildingIds`, so match buildings by id and not by position.
  const known = buildingIds.filter(Boolean)
  if (known.length === 0) return []
  const url = HIVE_VIEW + path`/building/list/${known}`
  const buildings = await get.list<Partial<BuildingDetail>>(url, { onlyBuilding }, SILENT)
  return buildings.map(completeBuildingDetail)
}

export async function getBuildingDataByIdsAPI(ids: string[]) {
  // Splitting an empty string at "," gives [''], which ends up here as an empty list and returns
  // without a request. `getInvoiceFlag` passes its ids in this way.
  const known = ids.filter(Boolean)
  if (known.length === 0) return []
  const url = HIVE_VIEW + path`/hiveas/v2/building/list/${known}`
  const entries = await get.list<{ building: Partial<Building> }>(url, undefined, PUBLIC)
  // An entry without a building becomes one with an empty id, so the number of entries doesn't
  // change. `getInvoiceFlag` skips such entries by that id.
  return entries.map(({ building }) => ({ building: completeBuilding(building) }))
}

export async function getTenant(query: { id: string; contractStatus?: ContractStatus }) {
  return completeTenant(await get.record<SentTenant>(`${HIVE_VIEW}/hiveas/v2/tenant`, query))
}

/**
 * Takes the same arguments as `get.list`, so each caller decides on address, query and options,
 * while the completion of tenants stays in one place.
 */
async function tenantsAt(...input: Parameters<typeof get.list>): Promise<TenantDetail[]> {
  return (await get.list<SentTenant>(...input)).map(completeTenant)
}

export async function getTenants(ids: string[]) {
  // An empty list, or one with nothing but empty ids, returns early, as there is no tenant to ask
  // for.
  if (!ids.some(Boolean)) return []
  return tenantsAt(HIVE_VIEW + path`/hiveas/v2/tenant/list/${ids}`)
}

export async function getTenantsByContractStatus(ids: string[], contractStatus: ContractStatus) {
  if (!ids.some(Boolean)) return []
  return tenantsAt(HIVE_VIEW + path`/hiveas/v2/tenant/list/${ids}`, { contractStatus })
}

export async function getTenantsBuilding(buildingIds: string[]) {
  // The ids are already in the address, which is why the query argument is undefined.
  const url = HIVE_VIEW + path`/hiveas/v2/tenant/all?buildingIds=${buildingIds}`
  return tenantsAt(url, undefined, PUBLIC)
}

/** The tenants of a building that people can apply to join. */
export async function getOnlyTenantAll(query: { buildingIds: string; onlyTenant: 0 | 1; status: 'ENABLE' }) {
  return tenantsAt(`${HIVE_VIEW}/hiveas/tenant`, query)
}

export async function getTenantsByBuildingId({ buildingIds }: { buildingIds: string[] }) {
  return tenantsAt(HIVE_VIEW + path`/hiveas/tenant?buildingIds=${buildingIds}`, undefined, PUBLIC)
}

export async function getRoomDetail({ roomId }: { roomId: string }) {
  const url = `${HIVE_VIEW}/hiveas/v2/room`
  return completeRoomDetail(await get.record<Partial<RoomDetail>>(url, { roomId }, PUBLIC))
}

/** `ids` is one room, or several joined by ",". */
export async function getRoomDelByRoomId(query: { ids: string }) {
  // Sent without options, unlike `getRoomDetail`, which passes `PUBLIC`. Both give their rooms the
  // same shape.
  const rooms = await get.list<Partial<RoomDetail>>(`${HIVE_VIEW}/hiveas/room`, query)
  return rooms.map(completeRoomDetail)
}
