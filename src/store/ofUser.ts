import type { CustomerIdentity, Passage, PropertyHotline, TenantDetail } from './records'

/*
 * What belongs to the signed-in user, beside the session itself. All of it goes when he signs out or somebody else
 * signs in, so a page that keeps something of him declares it here.
 */

/** Fields of the app's store. */
export const fieldsOfUser = () => ({
  hasUnread: false,

  // Identities, and what they let him do
  userBuildingNumbers: [] as string[],
  myAuthListApartment: [] as CustomerIdentity[],
  /** Those of them whose building offers property repairs. */
  myAuthListApartmentRepair: [] as CustomerIdentity[],
  myAuthListApartmentRoomId: [] as string[],
  /** Of the homes whose building offers property repairs. */
  propertyManagementTelephone: [] as PropertyHotline[],
  /** The approved office identity in the flagship project, for booking its spaces. */
  mbxAuthenticationInfo: { companyNumber: '', projectId: '', position: '' } as
    CustomerIdentity | Pick<CustomerIdentity, 'companyNumber' | 'projectId' | 'position'>,
  passageListOFFICE: [] as Passage[],
  passageListAPARTMENT: [] as Passage[],
  passageListAll: [] as Passage[],

  // Handed from page to page
  identityForm: emptyIdentityForm(),
  authTenantSearchList: [] as TenantDetail[],
  createRepairSendMsg: emptyRepairDraft(),
  /** The property bills chosen for one payment, as JSON text. */
  selectedBills: '',

  // Analytics fields
  commonFieldsTrackObj: noCommonTrackFields(),
  identityAuthTrackObj: { result_num: 0, current_valid_identity_cnt: 0 },
})

/** Keys of the storage. */
export const KEYS_OF_USER = [
  // His ids, here and at WeChat
  'PROFILE_ID',
  'OPENID',
  'unionId',
  // The member record with its points
  'VIPIntegral',
  // What he searched for
  'LBS_SEARCH_RECORDS',
  // Handed from page to page
  'applyAuthList',
  'repairPointInfo',
  'repairSourceBaseData',
  'trackObjDetailData',
  'INVOICE_TITLES',
  'PROPERTY_PAYMENT_COUNTER_ROOM',
  'PROPERTY_PAYMENT_ORDER',
  'PROPERTY_PAYMENT_TRACK_SOURCE',
  'PROPERTY_PAYMENT_TRACK_LIST_103',
  'PROPERTY_PAYMENT_TRACK_PAY_ORDER_200',
]

/** Analytics fields that all events share. */
export function noCommonTrackFields() {
  return {
    position: '',
    buildingUnits: '',
    companyNames: '',
    projectName: '',
    isAuthMobile: 0 as 0 | 1,
    isAuthIdentity: 0 as 0 | 1,
  }
}

/** Contents of the form that binds an identity, handed from page to page. */
export type IdentityForm = ReturnType<typeof emptyIdentityForm>

function emptyIdentityForm() {
  return {
    auditType: '',
    userName: '',
    areaCode: '',
    mobile: '',
    buildingName: '',
    buildingNumber: '',
    buildingUnitNumber: '',
    companyName: '',
    companyNumber: '',
    companyUnitNumber: '',
    projectId: '',
    lbsId: '',
  }
}

/** The repair order that is being composed, handed from the form to the booking page. */
export type RepairDraft = ReturnType<typeof emptyRepairDraft>

export function emptyRepairDraft() {
  return {
    arriveTime: '',
    category: '',
    description: '',
    expectedArrivalEndTime: '',
    expectedArrivalStartTime: '',
    format: '',
    furtherDesc: '',
    imageUrls: [''],
    phoneNumber: '',
    priority: '',
    roomId: '',
    tenantId: '',
    userName: '',
    videoUrl: '',
  }
}
