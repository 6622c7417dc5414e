import type { ParkingSpace } from '../../src/apis/parkingSlot'
import type { Vehicle } from '../../src/apis/profile'
import type { IdentityDetail } from '../../src/apis/residence'
import { FLAGSHIP_PROJECT, FLAGSHIP_SITES, RUVO_SITES } from '../../src/environment/settings'
import type { CustomerUser } from '../../src/store/records'
import { siteOf, tenants } from './sites'
import { newId, now } from './stamps'

/*
 * The people of the sample world:
 *   138 0000 0001  林予安 works for a company in the flagship tower, owns a flat in the apartment house and lives in
 *                  another one, which a company rents.
 *   138 0000 0002  has an account and nothing else.
 *   138 0000 0003  周岚 works in an office building. All its gates accept the same code.
 *   138 0000 0004  江澈 works in the Zephra building.
 *   138 0000 0005  陈牧 manages three office sites and may enter every floor.
 *   138 0000 0006  许知行 has many old identities: expired, left and rejected ones.
 *   138 0000 0007  顾言 works for two companies in two of the flagship's towers, and has many applications.
 *   138 0000 0008  叶青 works in three buildings and has a monthly parking card for each.
 *   138 0000 0010  方远 lives in the apartment house and approves parking cards of colleagues.
 *   138 0000 0011  宋时雨 has homes, an office and a parking space in five projects; see `placesOfCommuter`.
 * Signing in with any other number makes a new account.
 */

export interface Person {
  user: CustomerUser
  password: string
  /** The site that opens after the sign-in. */
  lbsId: string
  commonLbsIds: string[]
  vehicles: Vehicle[]
  parkingSpaces: ParkingSpace[]
  /** Brands whose agreements the user has accepted. */
  brandIds: Set<string>
  /** Sites where the user may enter every floor. */
  superAccessTo: string[]
}

export function newPerson(phoneNumber: string, areaCode = '+86'): Person {
  const user: CustomerUser = {
    id: newId(),
    nickName: '',
    realName: '',
    gender: 0,
    birthDate: '',
    email: '',
    phoneNumber,
    areaCode,
    avatar: '',
    passwordInitialized: false,
    openId: `openid-${phoneNumber}`,
    joinTime: now(),
  }
  return {
    user,
    password: '',
    lbsId: '',
    commonLbsIds: [],
    vehicles: [],
    parkingSpaces: [],
    brandIds: new Set(),
    superAccessTo: [],
  }
}

const { office, apartment } = FLAGSHIP_SITES.dev

const resident: Person = {
  ...newPerson('13800000001'),
  password: 'velmora1',
  lbsId: office,
  commonLbsIds: [office, apartment],
  brandIds: new Set(['10']),
  vehicles: [
    { id: 'v-1', vehicleNo: '沪A12345', licensePlateType: 'ORDINARY_CAR_NO' },
    { id: 'v-2', vehicleNo: '沪AD67890', licensePlateType: 'NEW_ENERGY_CAR_NO' },
  ],
  parkingSpaces: [
    {
      id: 'ps-1',
      userId: '880000000000000001',
      projectId: FLAGSHIP_PROJECT,
      buildingId: 'b-107',
      parkingId: 'B2-118',
      parkingCode: 'B2-118',
      fullName: '澜湾',
      jdeBill: 'JDE-b-107-B2-118',
      createTime: '2025-01-06 09:12:00',
    },
  ],
}
Object.assign(resident.user, {
  id: '880000000000000001',
  nickName: '予安',
  realName: '林予安',
  gender: 2,
  birthDate: '1992-05-18',
  email: 'yuan.lin@sailfar.example',
  avatar: '/api/cms/pictures/account/ZephraHeadPortrait.svg',
  passwordInitialized: true,
  joinTime: '2024-03-08 10:24:00',
} satisfies Partial<CustomerUser>)

const zephraHouse = RUVO_SITES.dev.office

const commuter = employee('13800000011', '宋时雨', office)
Object.assign(commuter, {
  commonLbsIds: [office, '1501', '1301', '1882'],
  vehicles: [{ id: 'v-4', vehicleNo: '粤A6T518', licensePlateType: 'ORDINARY_CAR_NO' }],
  parkingSpaces: [
    {
      id: 'ps-2',
      userId: commuter.user.id,
      projectId: '192',
      buildingId: 'b-1923',
      parkingId: 'P1-204',
      parkingCode: 'P1-204',
      fullName: '湾际',
      jdeBill: 'JDE-b-1923-P1-204',
      createTime: '2026-03-02 15:40:00',
    },
  ],
} satisfies Partial<Person>)

export const people: Person[] = [
  resident,
  newPerson('13800000002'),
  employee('13800000003', '周岚', '1202'),
  employee('13800000004', '江澈', zephraHouse),
  { ...employee('13800000005', '陈牧', office), superAccessTo: [office, '1202', zephraHouse] },
  employee('13800000006', '许知行', '1202'),
  employee('13800000007', '顾言', office),
  {
    ...employee('13800000008', '叶青', office),
    vehicles: [{ id: 'v-3', vehicleNo: '沪F30A61', licensePlateType: 'ORDINARY_CAR_NO' }],
  },
  employee('13800000010', '方远', apartment),
  commuter,
]

function employee(phoneNumber: string, realName: string, lbsId: string): Person {
  const person = newPerson(phoneNumber)
  Object.assign(person.user, { nickName: realName, realName })
  return { ...person, lbsId, commonLbsIds: [lbsId], brandIds: new Set(['10', '20']) }
}

export const userWith = (phoneNumber: string) =>
  people.find(({ user }) => user.phoneNumber === phoneNumber)!.user

export function personOf(user: CustomerUser): Person {
  return people.find((person) => person.user === user)!
}

/** An identity with the fields that only the gateway uses. Family members have no account, so `userId` is empty. */
export interface Identity extends IdentityDetail {
  userId: string
  /** The relation of a family member: '1' parent, '2' child, '3' other. */
  relation: '' | '1' | '2' | '3'
  createTime: string
}

/** Returns true if the identity is approved and not expired. */
export function isInForce({ status, isExpired }: Identity): boolean {
  return status === 2 && !isExpired
}

const atWork = { status: 2, auditType: 'OFFICE' } as const
const atHome = { lbsId: apartment, roomNumber: 'b-104-0801', floorId: 'b-104-8F' }
const inSecondHouse = {
  auditType: 'APARTMENT',
  lbsId: apartment,
  buildingNumber: 'b-108',
  buildingName: '澜湾公寓二座-0502',
  roomNumber: 'b-108-0502',
  floorId: 'b-108-5F',
} as const

export const identities: Identity[] = [
  newIdentity(resident.user, 't-501', {
    status: 2,
    auditType: 'OFFICE',
    lbsId: office,
    buildingName: '澜湾-1号楼-1201,1202',
    position: '1',
    healthAuthority: 1,
  }),
  newIdentity(resident.user, 't-601', {
    ...atHome,
    status: 2,
    auditType: 'APARTMENT',
    buildingName: '澜湾公寓-0801',
    authorizer: 2,
    jdeBill: 'JDE-b-104-0801',
  }),
  ...[
    { ...newPerson('13900000003').user, realName: '周子墨', gender: 1 as const },
    { ...newPerson('13900000014').user, realName: '秦晚舟' },
  ].map((applicant) =>
    newIdentity(applicant, 't-601', {
      ...atHome,
      auditType: 'APARTMENT',
      buildingName: '澜湾公寓-0801',
    }),
  ),
  newIdentity(resident.user, 't-504', {
    ...inSecondHouse,
    status: 2,
    authorizer: 1,
    jdeBill: 'JDE-b-108-0502',
  }),
  newIdentity({ ...newPerson('13900000011').user, realName: '沈既白' }, 't-504', {
    ...inSecondHouse,
    status: 2,
    authorizer: 2,
  }),
  newIdentity({ ...newPerson('13900000012').user, realName: '陆闻溪' }, 't-504', {
    ...inSecondHouse,
    status: 2,
  }),
  newIdentity({ ...newPerson('13900000013').user, realName: '贺南星' }, 't-504', {
    ...inSecondHouse,
    status: 3,
  }),
  ...(
    [
      ['林远山', '1'],
      ['苏静仪', '1'],
      ['林小满', '2'],
      ['林小雨', '2'],
      ['何晚晴', '3'],
    ] as const
  ).map(([userName, relation]) =>
    newIdentity(resident.user, 't-504', { ...inSecondHouse, status: 2, userName, relation }, ''),
  ),
  newIdentity(people[2]!.user, 't-531', { ...atWork, lbsId: '1202', buildingName: '溪山中心-0301' }),
  newIdentity(people[3]!.user, 't-521', {
    ...atWork,
    lbsId: zephraHouse,
    buildingName: '序合大厦-0501,0502',
    healthAuthority: 1,
  }),
  ...identitiesOfThePast(people[5]!.user),
  newIdentity(people[6]!.user, 't-502', { ...atWork, lbsId: office, buildingName: '澜湾-1号楼-1801' }),
  newIdentity(people[6]!.user, 't-505', { ...atWork, lbsId: office, buildingName: '澜湾-3号楼-0501,0601' }),
  ...identitiesOfCardHolders(people[7]!.user, people[8]!.user),
  ...placesOfCommuter(userWith('13800000011')),
]

/**
 * An office, two own flats on one floor, an own flat in another city, and a flat that another company rents. The employer
 * has offices in two buildings, and also rents a flat. Homes without a tenant have the tenant "0" or none.
 */
function placesOfCommuter(user: CustomerUser): Identity[] {
  const at = (auditType: 'APARTMENT' | 'RESIDENCE', lbsId: string, roomNo: string) => {
    const buildingNumber = `b-${lbsId}`
    const roomNumber = `${buildingNumber}-${roomNo}`
    return {
      auditType,
      lbsId,
      buildingNumber,
      buildingUnitNumber: buildingNumber,
      buildingName: `${siteOf(lbsId).lbs.name}-${roomNo}`,
      roomNumber,
      floorId: `${buildingNumber}-${Number(roomNo.slice(0, 2))}F`,
      jdeBill: `JDE-${roomNumber}`,
    }
  }
  const owned = { status: 2, authorizer: 2 } as const
  return [
    newIdentity(user, 't-507', { ...atWork, lbsId: office, buildingName: '澜湾-1号楼-1802' }),
    newIdentity(user, '0', { ...at('APARTMENT', '1501', '0701'), ...owned }),
    newIdentity(user, '0', { ...at('APARTMENT', '1501', '0702'), ...owned }),
    newIdentity(
      { ...newPerson('13900000041').user, realName: '宋时安' },
      '0',
      at('APARTMENT', '1501', '0702'),
    ),
    newIdentity(user, '', { ...at('RESIDENCE', '1301', '0201'), ...owned }),
    newIdentity(user, 't-561', { ...at('APARTMENT', '1882', '1101'), status: 2 }),
  ]
}

function identitiesOfCardHolders(holder: CustomerUser, authorizer: CustomerUser): Identity[] {
  const offices: [tenantId: string, lbsId: string, buildingName: string][] = [
    ['t-506', office, '澜湾-3号楼-0301'],
    ['t-561', '1881', '望海塔-1601'],
    ['t-571', '1921', '湾际中心-0301'],
  ]
  return [
    ...offices.map(([tenantId, lbsId, buildingName]) =>
      newIdentity(holder, tenantId, { ...atWork, lbsId, buildingName }),
    ),
    newIdentity(authorizer, 't-602', {
      status: 2,
      auditType: 'APARTMENT',
      lbsId: apartment,
      buildingName: '澜湾公寓-1501',
      roomNumber: 'b-104-1501',
      floorId: 'b-104-15F',
      authorizer: 1,
      jdeBill: 'JDE-b-104-1501',
    }),
    ...offices.map(([tenantId, lbsId, buildingName]) =>
      newIdentity(authorizer, tenantId, { ...atWork, lbsId, buildingName, authorizer: 1 }),
    ),
  ]
}

function identitiesOfThePast(user: CustomerUser): Identity[] {
  const xishan = { ...atWork, lbsId: '1202' } as const
  return [
    newIdentity(user, 't-532', {
      ...xishan,
      buildingName: '溪山中心-0501',
      isExpired: 1,
      position: '7',
      email: 'zhixing.xu@tuochuan.example',
    }),
    // This company has changed to manual approval.
    newIdentity(user, 't-531', {
      ...xishan,
      buildingName: '溪山中心-0301',
      isExpired: 1,
      authMethod: 'EMAIL',
    }),
    // This company has changed to e-mail.
    newIdentity(user, 't-551', {
      ...atWork,
      lbsId: '1601',
      buildingName: '秦岸-1001,1002',
      isExpired: 1,
      authMethod: 'VERIFY',
    }),
    newIdentity(user, 't-611', {
      status: 2,
      isExpired: 1,
      auditType: 'RESIDENCE',
      lbsId: '1201',
      buildingName: '1幢-0301',
      roomNumber: 'b-105-0301',
      floorId: 'b-105-3F',
      jdeBill: 'JDE-b-105-0301',
    }),
    newIdentity(user, 't-503', { ...atWork, lbsId: office, buildingName: '澜湾-2号楼-0601,0602', status: 3 }),
    newIdentity(user, 't-511', {
      auditType: 'RETAIL',
      lbsId: FLAGSHIP_SITES.dev.mall.lbsId,
      buildingName: '澜湾-澜湾广场-L201',
      status: 4,
    }),
  ]
}

/**
 * Makes an identity at a tenant, pending unless `rest` has another status. Family members have no account: pass an empty
 * `userId`. Their phone number is that of the user who has added them.
 */
export function newIdentity(
  user: CustomerUser,
  tenantId: string,
  rest: Partial<Identity> & Pick<Identity, 'auditType' | 'lbsId'>,
  userId = user.id,
): Identity {
  const entry = tenants.find(({ tenant }) => tenant.id === tenantId)
  const project = siteOf(rest.lbsId).project
  const way = entry?.tenant.identityAuthenticationWay ?? 'VERIFY'
  return {
    id: newId(),
    userId,
    status: 1,
    isExpired: 0,
    authMethod: way,
    latestAuthMethod: way,
    projectId: project.id,
    projectName: project.name,
    buildingNumber: entry?.buildings[0]?.id ?? '',
    buildingName: '',
    buildingUnitNumber: entry?.buildings[0]?.id ?? '',
    companyNumber: tenantId,
    companyName: entry?.tenant.brandName ?? '',
    roomNumber: '',
    floorId: '',
    userName: user.realName,
    mobile: user.phoneNumber,
    gender: user.gender,
    email: user.email,
    position: '',
    healthAuthority: 0,
    authorizer: 0,
    jdeBill: '',
    remark: '',
    facePicStatus: 0,
    relation: '',
    createTime: now(),
    ...rest,
  }
}
