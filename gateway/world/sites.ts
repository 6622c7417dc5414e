import type { BuildingDetail, City, LbsDetail } from '../../src/apis/hiveView'
import type { Format } from '../../src/environment/formats'
import { FLAGSHIP_PROJECT, FLAGSHIP_SITES, RUVO_SITES } from '../../src/environment/settings'
import type {
  ApplicationConfiguration,
  Brand,
  Floor,
  Lbs,
  Project,
  Room,
  TenantDetail,
} from '../../src/store/records'
import { membershipAgreement, privacyPolicy } from './agreements'
import { hangzhou, moreBrands, portfolio, shanghai } from './portfolio'

/*
 * The sample world: a flagship project with an office tower, a mall, an apartment house and a car park, an estate of
 * homes, and an office building of the Zephra brand. The other sites are in portfolio.ts, the people in people.ts. All
 * data is in memory: a restart resets it.
 */

export type Site = Omit<LbsDetail, 'buildings'>

const flagship: Project = { id: FLAGSHIP_PROJECT, name: '澜湾' }
const xishan: Project = { id: '120', name: '溪山' }
const xuhe: Project = { id: '200', name: '序合' }

export const brands: Brand[] = [
  brand('10', 'VELMORA'),
  brand('11', 'VELMORA MALL'),
  brand('20', 'ZEPHRA'),
  ...moreBrands.map(([id, name]) => brand(id, name)),
]

function brand(id: string, name: string): Brand {
  const membership = membershipAgreement(name)
  const privacy = privacyPolicy(name)
  return {
    id,
    name,
    logo: '',
    note: '',
    protocolName: `${name} 会员协议`,
    protocolCurrentVersion: '2.0',
    protocolContent: membership.zh,
    protocolContentEnglish: membership.en,
    privacyPolicyName: `${name} 隐私政策`,
    privacyCurrentVersion: '3.1',
    privacyPolicyContent: privacy.zh,
    privacyPolicyContentEnglish: privacy.en,
  }
}

export const sites: Site[] = [
  site(shanghai, flagship, 'OFFICE', FLAGSHIP_SITES.dev.office, '10', {
    name: '澜湾中心',
    englishName: 'Lanwan Center',
    code: 'LWC',
    defaultFlag: true,
    lat: 31.2304,
    lng: 121.4737,
    address: '上海市黄浦区澜湾路1号',
  }),
  site(shanghai, flagship, 'RETAIL', FLAGSHIP_SITES.dev.mall.lbsId, '11', {
    name: '澜湾广场',
    englishName: 'Lanwan Mall',
    code: 'LWM',
    defaultFlag: false,
    lat: 31.2311,
    lng: 121.4751,
    address: '上海市黄浦区澜湾路3号',
  }),
  site(shanghai, flagship, 'APARTMENT', FLAGSHIP_SITES.dev.apartment, '10', {
    name: '澜湾公寓',
    englishName: 'Lanwan Residences',
    code: 'LWA',
    defaultFlag: false,
    lat: 31.2297,
    lng: 121.4722,
    address: '上海市黄浦区澜湾路5号',
  }),
  site(hangzhou, xishan, 'RESIDENCE', '1201', '10', {
    name: '溪山雅苑',
    englishName: 'Xishan Gardens',
    code: 'XSG',
    defaultFlag: false,
    lat: 30.2592,
    lng: 120.1303,
    address: '杭州市西湖区溪山路88号',
  }),
  site(shanghai, xuhe, 'OFFICE', RUVO_SITES.dev.office, '20', {
    name: '序合大厦',
    englishName: 'Zephra House',
    code: 'ZPH',
    defaultFlag: false,
    lat: 31.2189,
    lng: 121.4452,
    address: '上海市静安区序合路18号',
  }),
  ...portfolio.map(({ city, project, format, id, brandId, record }) =>
    site(city, project, format, id, brandId, record),
  ),
]

function site(
  city: City,
  project: Project,
  format: Format,
  id: string,
  brandId: string,
  rest: Omit<Lbs, 'id' | 'projectId' | 'format' | 'brand'>,
): Site {
  const { name } = brands.find((known) => known.id === brandId)!
  const logo = name === 'ZEPHRA' ? 'icons/zephra/logo_black.svg' : 'home/velmora_logo.png'
  const lbs: Lbs = {
    id,
    projectId: project.id,
    format,
    brand: { id: brandId, name },
    enable: 'ENABLE',
    logo: { logoPicture: `/api/cms/pictures/${logo}` },
    ...rest,
  }
  return { city, project, lbs }
}

/** Returns the companies that take payments and issue invoices in a project. Those of the flagship end with "01". */
export function companiesOf(projectId: string) {
  const projectIds = [...new Set(sites.map(({ project }) => project.id))]
  const number = String(projectIds.indexOf(projectId) + 1).padStart(2, '0')
  return { propertyManagementCo: `PM${number}`, propertyDeveloperCo: `PD${number}` }
}

/** Companies take payments and issue invoices only in their own project. */
export const isCompanyOf = (projectId = '', company = '') =>
  Object.values(companiesOf(projectId)).includes(company)

function building(
  id: string,
  name: string,
  lbsId: string,
  applicationConfiguration: ApplicationConfiguration,
  formats?: Format,
): Required<BuildingDetail> {
  const { lbs } = siteOf(lbsId)
  return {
    building: {
      id,
      name,
      lbsId,
      projectId: lbs.projectId,
      lat: Number(lbs.lat),
      lon: Number(lbs.lng),
      ...companiesOf(lbs.projectId),
      formats: formats ?? (lbs.format as Format),
    },
    applicationConfiguration,
    visitorConfig: {
      nameRequired: true,
      identificationNumRequired: false,
      contactWayRequired: true,
      weChatChannelStatus: 'OPEN',
    },
  }
}

const AT_HOME = { billPaymentSwitch: true, propertyManagementRepairSwitch: true }

const SERVICES_OF_FORMAT: Record<Format, ApplicationConfiguration> = {
  OFFICE: { accessPermitSwitch: true, flexibleSpaceSwitch: true, temporaryVisitorInvitationSwitch: true },
  APARTMENT: AT_HOME,
  RESIDENCE: AT_HOME,
  RETAIL: { coupon: true, parkingFeeSwitch: true },
  PARKING: { parkingFeeSwitch: true },
}

export const buildings: Required<BuildingDetail>[] = [
  building('b-101', '1号楼', '1001', {
    accessPermitSwitch: true,
    accessForm: 'MBTR',
    flexibleSpaceSwitch: true,
    propertyManagementRepairSwitch: true,
    temporaryVisitorInvitationSwitch: true,
    lockerSwitch: true,
    selfDefinedSwitch: true,
    propertyManagementTelephone: '021-60000001',
  }),
  building('b-102', '2号楼', '1001', {
    accessPermitSwitch: true,
    propertyManagementRepairSwitch: false,
    environmentalQualitySwitch: true,
    garbageClassificationSwitch: true,
    parkingFeeSwitch: true,
  }),
  {
    ...building('10013', '3号楼', '1001', { temporaryVisitorSwitch: true }),
    visitorConfig: {
      nameRequired: true,
      identificationNumRequired: true,
      contactWayRequired: true,
      weChatChannelStatus: 'OPEN',
    },
  },
  building('b-103', '澜湾广场', '1003', { coupon: true, parkingFeeSwitch: true, superShopping: true }),
  building('b-104', '澜湾公寓', '1002', {
    billPaymentSwitch: true,
    propertyManagementRepairSwitch: true,
    propertyManagementTelephone: '021-60000002',
  }),
  building('b-105', '1幢', '1201', { billPaymentSwitch: true, propertyManagementRepairSwitch: true }),
  building('b-106', '序合大厦', '2001', {
    accessPermitSwitch: true,
    flexibleSpaceSwitch: true,
    lockerSwitch: true,
  }),
  building('b-107', '澜湾停车场', '1001', {}, 'PARKING'),
  building('b-1883', '望海停车场', '1881', {}, 'PARKING'),
  building('b-1923', '湾际停车场', '1921', {}, 'PARKING'),
  building('b-1303', '云间停车场', '1301', {}, 'PARKING'),
  building('b-108', '澜湾公寓二座', '1002', { ...AT_HOME, propertyManagementTelephone: '021-60000008' }),
  ...portfolio.map(({ id, format, record }) =>
    building(`b-${id}`, record.name, id, SERVICES_OF_FORMAT[format]),
  ),
]

/** The rooms by building and floor. "1F" is the lobby, a public floor. */
const ROOMS: Record<string, Record<string, string[]>> = {
  'b-101': { '1F': [], '12F': ['1201', '1202', '1203'], '18F': ['1801', '1802'] },
  'b-102': { '1F': [], '6F': ['0601', '0602'], '9F': ['0901'] },
  '10013': { '1F': [], '3F': ['0301'], '5F': ['0501'], '6F': ['0601'] },
  'b-103': { '1F': [], '2F': ['L201', 'L202'], '3F': ['L301'] },
  'b-104': { '1F': [], '8F': ['0801', '0802'], '15F': ['1501', '1502'] },
  'b-105': { '1F': [], '3F': ['0301', '0302'], '4F': ['0401'] },
  'b-106': { '1F': [], '5F': ['0501', '0502'], '7F': ['0701'] },
  'b-108': { '1F': ['0101'], '5F': ['0501', '0502'] },
  'b-1202': { '1F': [], '3F': ['0301'], '5F': ['0501', '0502'] },
  'b-1301': { '1F': [], '2F': ['0201', '0202'] },
  'b-1501': { '1F': [], '7F': ['0701', '0702'], '9F': ['0901'] },
  'b-1601': { '1F': [], '10F': ['1001', '1002'] },
  'b-1881': { '1F': [], '16F': ['1601'] },
  'b-1882': { '1F': [], '11F': ['1101', '1102'] },
  'b-1921': { '1F': [], '3F': ['0301'] },
  'b-4101': { '1F': [], '20F': ['2001'] },
}

export const floors: Floor[] = Object.entries(ROOMS).flatMap(([buildingId, plan]) =>
  Object.keys(plan).map((name) => ({
    id: `${buildingId}-${name}`,
    name,
    buildingId,
    publicFloor: name === '1F' ? 1 : 0,
  })),
)

/** Room 1201 of building b-101 has the id "b-101-1201". In a building with a numeric id, rooms have numeric ids, too. */
export const rooms: Room[] = Object.entries(ROOMS).flatMap(([buildingId, plan]) =>
  Object.entries(plan).flatMap(([floor, numbers]) =>
    numbers.map((roomNo) => ({
      id: [buildingId, roomNo].join(/^\d+$/.test(buildingId) ? '' : '-'),
      roomNo,
      jdeRoomNo: `JDE-${buildingId}-${roomNo}`,
      note: '',
      floorId: `${buildingId}-${floor}`,
      buildingName: buildings.find(({ building: { id } }) => id === buildingId)!.building.name,
      enable: 'ENABLE' as const,
      allowHomeownersAddSwitch: true,
    })),
  ),
)

/** By car park. They have no floor, and their number is their id. */
export const parkingSpaces: Partial<Record<string, Room[]>> = {
  'b-107': spacesFrom('b-107', 'B2', 101, 30),
  'b-1923': spacesFrom('b-1923', 'P1', 201, 12),
}

function spacesFrom(buildingId: string, area: string, first: number, count: number): Room[] {
  const { name: buildingName } = buildings.find(({ building: { id } }) => id === buildingId)!.building
  return Array.from({ length: count }, (_, index) => `${area}-${first + index}`).map((number) => ({
    id: number,
    roomNo: number,
    jdeRoomNo: `JDE-${buildingId}-${number}`,
    note: '',
    floorId: '',
    buildingName,
    enable: number === 'B2-105' ? 'DISABLE' : 'ENABLE',
    allowHomeownersAddSwitch: false,
  }))
}

/** Returns the building of a room or a parking space. */
export function buildingOf(roomId: string): string | undefined {
  const { floorId } = rooms.find(({ id }) => id === roomId) ?? {}
  const isThere = (spaces: Room[] = []) => spaces.some(({ id }) => id === roomId)
  return floorId
    ? floors.find(({ id }) => id === floorId)?.buildingId
    : Object.keys(parkingSpaces).find((carPark) => isThere(parkingSpaces[carPark]))
}

type WayOfProof = TenantDetail['tenant']['identityAuthenticationWay']

/** Companies, shops and households. Employees are verified by e-mail or by manual approval. */
export const tenants: TenantDetail[] = [
  tenant('t-501', '远帆科技', 'Sailfar Technology', 'VERIFY', ['b-101-1201', 'b-101-1202']),
  tenant('t-502', '青禾设计', 'Qinghe Design', 'EMAIL', ['b-101-1801']),
  tenant('t-503', '北岸律师事务所', 'Northbank Law', 'VERIFY', ['b-102-0601', 'b-102-0602']),
  // It also rents a flat for its people.
  tenant('t-504', '云桥咨询', 'Yunqiao Consulting', 'VERIFY', ['b-101-1203', 'b-108-0502']),
  tenant('t-505', '见山建筑', 'Jianshan Architects', 'VERIFY', ['100130501', '100130601']),
  tenant('t-506', '拾贝教育', 'Shibei Education', 'VERIFY', ['100130301']),
  // It has offices in two buildings, and rents a flat, too.
  tenant('t-507', '叠山规划', 'Dieshan Planning', 'VERIFY', ['b-101-1802', 'b-102-0901', 'b-104-0802']),
  tenant('t-511', '山茶咖啡', 'Camellia Coffee', 'VERIFY', ['b-103-L201']),
  tenant('t-512', '一页书店', 'One Page Books', 'VERIFY', ['b-103-L301']),
  tenant('t-521', '拾光影像', 'Shiguang Studio', 'EMAIL', ['b-106-0501', 'b-106-0502']),
  tenant('t-531', '观山智能', 'Guanshan Robotics', 'VERIFY', ['b-1202-0301']),
  tenant('t-532', '拓川物流', 'Tuochuan Logistics', 'EMAIL', ['b-1202-0501']),
  tenant('t-541', '澄明资本', 'Chengming Capital', 'EMAIL', ['b-4101-2001']),
  tenant('t-551', '南屿出版', 'Nanyu Press', 'EMAIL', ['b-1601-1001', 'b-1601-1002']),
  tenant('t-561', '望潮数据', 'Wangchao Data', 'VERIFY', ['b-1881-1601', 'b-1882-1101']),
  tenant('t-571', '近岸物流', 'Nearshore Logistics', 'VERIFY', ['b-1921-0301']),
  tenant('t-601', '澜湾公寓 0801', 'Lanwan Residences 0801', 'VERIFY', ['b-104-0801']),
  tenant('t-602', '澜湾公寓 1501', 'Lanwan Residences 1501', 'VERIFY', ['b-104-1501']),
  tenant('t-611', '溪山雅苑 0301', 'Xishan Gardens 0301', 'VERIFY', ['b-105-0301']),
]

function tenant(
  id: string,
  name: string,
  englishName: string,
  identityAuthenticationWay: WayOfProof,
  roomIdSet: string[],
): TenantDetail {
  const itsRooms = rooms.filter((room) => roomIdSet.includes(room.id))
  const itsFloors = floors.filter((floor) => itsRooms.some(({ floorId }) => floorId === floor.id))
  const itsBuildings = buildings
    .map((entry) => entry.building)
    .filter((known) => itsFloors.some(({ buildingId }) => buildingId === known.id))
  return {
    tenant: {
      id,
      status: 'ENABLE',
      simpleName: name,
      brandName: name,
      englishName,
      identityAuthenticationWay,
      // Identities of this company don't expire.
      identityAuthenticationTimeLimit: id === 't-551' ? undefined : 365,
      identityAuthenticationSwitch: true,
      temporaryVisitorSwitch: true,
      administrativeToiletEnabled: true,
      buildingIdSet: itsBuildings.map((known) => known.id),
      floorIdSet: itsFloors.map((floor) => floor.id),
      roomIdSet,
    },
    project: siteOf(itsBuildings[0]!.lbsId).project,
    rooms: itsRooms,
    floors: itsFloors,
    buildings: itsBuildings,
  }
}

export function siteOf(lbsId: string): Site {
  return sites.find((known) => known.lbs.id === lbsId)!
}

/** The e-mail addresses of Sailfar Technology end with "@sailfar.example", and so on. */
export function isAddressOf(email: string, tenantId: string): boolean {
  const name = tenants.find((known) => known.tenant.id === tenantId)?.tenant.englishName.toLowerCase()
  return name !== undefined && email.toLowerCase().endsWith(`@${name.split(' ')[0]}.example`)
}
