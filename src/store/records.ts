import type { Format, IDENTITYAUTHENTICATION } from '@/environment/formats'

/*
 * Records of the services. A field that a service may leave out is optional here, unless the client fills in an empty
 * value.
 */

/** A site of a project. */
export interface Lbs {
  id: string
  name: string
  englishName: string
  code?: string
  projectId: string
  format: Format | ''
  brand: { id: string; name: string }
  enable?: 'ENABLE' | 'DISABLE'
  defaultFlag?: boolean
  lat: string | number
  lng: string | number
  address: string
  logo?: { logoPicture: string }
}

export interface Brand {
  id: string
  logo?: string
  name: string
  note?: string
  privacyPolicyContent?: string
  privacyPolicyName: string
  protocolContent?: string
  protocolName: string
  protocolCurrentVersion?: string
  privacyCurrentVersion?: string
  protocolContentEnglish?: string
  privacyPolicyContentEnglish?: string
}

export interface Project {
  id: string
  name: string
}

export interface Building {
  id: string
  name: string
  projectId: string
  lbsId: string
  lat?: number
  lon?: number
  /** The company that bills property fees and repairs. */
  propertyManagementCo: string
  /** The company that bills flexible spaces and parking. */
  propertyDeveloperCo: string
  formats?: Format
  /** Missing means "ENABLE". */
  status?: 'ENABLE' | 'DISABLE'
}

export interface Floor {
  id: string
  /** "12F" */
  name: string
  buildingId: string
  /** 1: a public floor, without rooms to let. */
  publicFloor?: 0 | 1
}

export interface Room {
  id: string
  roomNo: string
  /** The room's number in the billing system. */
  jdeRoomNo?: string
  note?: string
  floorId: string
  buildingName: string
  enable?: 'ENABLE' | 'DISABLE'
  /** The owner may add members of the household. */
  allowHomeownersAddSwitch?: boolean
}

/** A company, a shop or a household, with what it rents. */
export interface TenantDetail {
  tenant: {
    id: string
    status?: 'ENABLE' | 'DISABLE'
    /** May be empty. `brandName` never is. */
    simpleName: string
    englishName: string
    brandName: string
    identityAuthenticationWay?: keyof typeof IDENTITYAUTHENTICATION
    /** Days that an identity of this tenant is valid. */
    identityAuthenticationTimeLimit?: number
    /** Users can apply for an identity of this tenant. */
    identityAuthenticationSwitch?: boolean
    temporaryVisitorSwitch?: boolean
    administrativeToiletEnabled?: boolean
    buildingIdSet: string[]
    floorIdSet: string[]
    roomIdSet: string[]
  }
  project: Project
  rooms: Room[]
  floors: Floor[]
  buildings: Building[]
}

/** Features of a building, or of a site with all its buildings: mostly switches, some texts. */
export type ApplicationConfiguration = Partial<
  Record<
    | 'temporaryVisitorInvitationSwitch'
    | 'flexibleSpaceSwitch'
    | 'faceAccessSwitch'
    | 'rentCarSwitch'
    | 'robotFoodDeliverySwitch'
    | 'robotRecoverySwitch'
    | 'enableGreenIntegral'
    | 'billPaymentSwitch'
    | 'propertyManagementRepairSwitch'
    | 'temporaryVisitorSwitch'
    | 'garbageClassificationSwitch'
    | 'activityManagementSwitch'
    | 'environmentalQualitySwitch'
    | 'parkingFeeSwitch'
    | 'autoPointsSwitch'
    | 'superShopping'
    | 'coupon'
    | 'lockerSwitch'
    | 'selfDefinedSwitch'
    /** The building offers the pass code. */
    | 'accessPermitSwitch',
    boolean
  >
> & {
  /** "MBTR" asks for a pass for each floor. */
  accessForm?: string
  propertyManagementTelephone?: string
}

export interface CustomerUser {
  id: string
  nickName: string
  realName: string
  /** 0 unknown, 1 male, 2 female. */
  gender: 0 | 1 | 2
  /** "YYYY-MM-DD" */
  birthDate: string
  email: string
  phoneNumber: string
  /** "+86" */
  areaCode: string
  avatar: string
  passwordInitialized?: boolean
  openId?: string
  joinTime?: string
}

/** Connects a user with an office tenant, a shop, an apartment or a residence. */
export interface CustomerIdentity {
  id: string
  /** 1 pending, 2 verified, 3 left or disabled, 4 rejected. */
  status: 1 | 2 | 3 | 4
  isExpired?: 0 | 1
  auditType: Format
  authMethod?: string
  latestAuthMethod?: string
  lbsId: string
  projectId: string
  projectName: string
  buildingNumber: string
  buildingName: string
  companyNumber: string
  companyName: string
  roomNumber: string
  floorId: string
  userName: string
  mobile: string
  gender: 0 | 1 | 2
  email: string
  position: string
  /** 1: may use the administrative washrooms. */
  healthAuthority?: 0 | 1
  /** 0 no authorizer, 1 an authorised resident, above 1 the owner. */
  authorizer: number
  jdeBill?: string
}

/** A floor that a pass code can be issued for. */
export interface PassFloor {
  buildingId: string
  buildingName: string
  floorId: string
  floorName: string
}

/** A floor that the user may pass. In each building one of them is the default. */
export interface Passage extends PassFloor {
  isDefault: boolean
}

export interface PropertyHotline {
  /** Name of the building. */
  add: string
  phone: string
  buildingId: string
}
