import type { CustomerIdentity, Passage, PropertyHotline, TenantDetail } from './records'

/*
 * The data in the store that belongs to the signed-in user, except the session itself. All of it is deleted on sign-out,
 * and when another user signs in. The same happens to the values in `storage` that `platform/storageKeys` lists.
 */

/** Fields of the app's store. */
export const fieldsOfUser = () => ({
  hasUnread: false,

  // Identities, and what they allow
  userBuildingNumbers: [] as string[],
  myAuthListApartment: [] as CustomerIdentity[],
  /** Those of `myAuthListApartment` whose building offers property repairs. */
  myAuthListApartmentRepair: [] as CustomerIdentity[],
  myAuthListApartmentRoomId: [] as string[],
  /** Hotlines for the identities in `myAuthListApartmentRepair`. */
  propertyManagementTelephone: [] as PropertyHotline[],
  /** The approved office identity in the flagship project, for booking its spaces. */
  mbxAuthenticationInfo: { companyNumber: '', projectId: '', position: '' } as
    CustomerIdentity | Pick<CustomerIdentity, 'companyNumber' | 'projectId' | 'position'>,
  passageListOFFICE: [] as Passage[],
  passageListAPARTMENT: [] as Passage[],
  passageListAll: [] as Passage[],

  // Passed from page to page
  identityForm: emptyIdentityForm(),
  authTenantSearchList: [] as TenantDetail[],
  createRepairSendMsg: emptyRepairDraft(),
  /** The property bills chosen for one payment, as JSON text. */
  selectedBills: '',

  // Analytics fields
  commonFieldsTrackObj: noCommonTrackFields(),
  identityAuthTrackObj: { result_num: 0, current_valid_identity_cnt: 0 },
})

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

/** Contents of the form for a new identity, passed from page to page. */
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

/** A repair order that isn't sent yet, passed from the form to the booking page. */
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
