import type { LicensePlateType } from '@/constants/parking'
import { stage } from '@/environment'
import { POINTS_MODEL_LBS } from '@/environment/projects'
import type { IdentityForm } from '@/store/ofUser'
import type { CustomerIdentity, CustomerUser } from '@/store/records'
import { amountOf } from '@/utils/money'
import { completeIdentity, type SentIdentity } from './config/identity'
import { path } from './config/path'
import { del, get, post, put, type RequestConfig, type ResponseEnvelope } from './config/request'
import type { Sent } from './config/sent'
import { isLogin } from './config/tokens'

const PROFILE = '/profile/v1'
const POINTS = '/points/v1'

/** Emitted after a vehicle was added. */
export const VEHICLE_ADD = 'VEHICLE_ADD'

export type UserBasics = Pick<CustomerUser, 'nickName' | 'gender' | 'birthDate'>

export type UserUpdate = Pick<CustomerUser, 'avatar' | 'realName' | 'gender' | 'birthDate' | 'email'> & {
  /** The display name. */
  name: string
}

export interface Vehicle {
  id: string
  vehicleNo: string
  /** Missing for plates of a kind that the app doesn't know. */
  licensePlateType?: LicensePlateType
}

/** An application for an identity. Fields that a format doesn't ask for are missing. */
export type IdentityRequest = { [Field in keyof IdentityForm]: string } & {
  gender?: 0 | 1 | 2
  healthAuthority?: 0 | 1
  position?: string
  email?: string
  roomNumber?: string
  floorId?: string
  /** The code that was sent to the company's e-mail address, and related fields. */
  verifyCode?: string
  birthday?: string
}

/** A member's record in the points service. */
export interface VIPIntegral {
  grade: string
  gradeName: string
  grades: string[]
  upGradationStatus?: number
  /** The member's current points. The service's name has this typing error. */
  currnentintegral?: number
  vipcode: string
  mobile?: string
  tevUserId?: string
  mallid?: string
  groupId?: string
}

/** 0: the user still has to accept the brand's current text. */
export interface AgreementCheck {
  membershipAgreementReminder?: 0 | 1
  privacyPolicyReminder?: 0 | 1
}

// --- Records as the service sends them -----------------------------------------------------------------------------

const completeUser = (user: Sent<CustomerUser, 'id'>): CustomerUser => ({
  nickName: '',
  realName: '',
  gender: 0,
  birthDate: '',
  email: '',
  phoneNumber: '',
  areaCode: '',
  avatar: '',
  ...user,
})

async function identitiesAt(url: string): Promise<CustomerIdentity[]> {
  return (await get.list<SentIdentity>(PROFILE + url)).map(completeIdentity)
}

// --- Requests ------------------------------------------------------------------------------------------------------

type BrandAtSite = { brandId: string; lbsId: string }

/** With `isFresh`, never uses a cached response. Callers decide what to do if the service is down. */
export async function getUser({
  shouldRefreshToken,
  isFresh = false,
}: Pick<RequestConfig, 'shouldRefreshToken' | 'isFresh'>) {
  const config = { shouldRefreshToken, isFresh, isHandleError: !isFresh, isGetUserInfo: true }
  return completeUser(await get.record(`${PROFILE}/customer/users/current`, {}, config))
}

/** For requests with the token of a session that hasn't started yet. */
const nameOf = (accessToken: string) => ({
  requireLogin: false,
  isHandleError: false,
  header: { Authorization: `Bearer ${accessToken}` },
})

export async function getUserOf(accessToken: string) {
  return completeUser(await get.record(`${PROFILE}/customer/users/current`, {}, nameOf(accessToken)))
}

export async function updateUserBasicInfo(basics: UserBasics) {
  return put.done(`${PROFILE}/customer/users/basic/info`, basics)
}

/** Replaces the whole profile. */
export async function updateUserMes({ avatar, realName, gender, name, birthDate, email }: UserUpdate) {
  return put.done(`${PROFILE}/customer/users/renovate`, {
    avatar,
    realName,
    gender,
    name,
    birthDate: birthDate || null,
    email: email || null,
  })
}

export async function updateUserPhone(change: { phoneNumber: string; verifyCode: string; jsCode?: string }) {
  return put.done(`${PROFILE}/customer/users/modify/phone-number`, change)
}

export async function updateUserPassword(change: { newPassword: string; oldPassword: string }) {
  return put.done(`${PROFILE}/customer/users/reset-password`, change)
}

export async function setUserPassword(first: { password: string }) {
  return put.done(`${PROFILE}/customer/users/setPassword`, first)
}

/** Closes the account. If an earlier attempt got no response, the account may already be closed. */
export async function updateUserInvalid(
  confirmation: { verifyCode: string; areaCode?: string },
  mayBeClosed: boolean,
) {
  const config = { isUserCancel: true, endsAnyway: mayBeClosed }
  return del.done(`${PROFILE}/customer/users/invalid`, confirmation, config)
}

export async function getVehicles() {
  const vehicles = await get.list<Sent<Vehicle, 'id'>>(`${PROFILE}/customer/vehicles`)
  return vehicles.map((vehicle): Vehicle => ({ vehicleNo: '', ...vehicle }))
}

export async function delVehicles({ id }: { id: string }) {
  return del.done(PROFILE + path`/customer/vehicles/${id}`)
}

export async function addVehicles(vehicle: Omit<Vehicle, 'id'>) {
  return post.done(`${PROFILE}/customer/vehicles`, vehicle)
}

export async function getAuthList() {
  return identitiesAt('/customer/identities')
}

/** The user's identities for the current brand. */
export async function getAuthListVersion2() {
  return identitiesAt('/customer/identities/under_brand')
}

export async function delAuthPoint({ id }: { id: string }) {
  return del.done(PROFILE + path`/customer/identities/${id}`)
}

/** Applies for an identity. With the id of an expired or rejected one, applies for that again. */
export async function addAuthPoint(request: IdentityRequest, staffId?: string) {
  const config = { isHandleError: false }
  return staffId
    ? put.done(PROFILE + path`/customer/identities/${staffId}`, request, config)
    : post.done(`${PROFILE}/customer/identities`, request, config)
}

export async function uploadFacePicture(face: { facePicture: string; staffId: string }) {
  return put.done(`${PROFILE}/customer/users/upload/face-picture`, face)
}

export async function delFacePicture(face: { staffId: string }) {
  return del.done(`${PROFILE}/customer/users/invalid/face-picture`, face)
}

/** Joins the brand's membership and accepts its agreements. */
export async function brandAndAgreementEstablish({ brandId, lbsId }: BrandAtSite, accessToken?: string) {
  const url = `${PROFILE}/customer/v2/brand_and_agreement/establish`
  return post.done(url, { brandId, lbsId }, accessToken ? nameOf(accessToken) : undefined)
}

export async function brandAndAgreementCheck({ brandId, lbsId }: BrandAtSite): Promise<AgreementCheck> {
  const url = `${PROFILE}/customer/v2/brand_and_agreement/check`
  const flags = await get.record<SentCheck>(url, { brandId, lbsId }, { isHandleError: false })
  return {
    membershipAgreementReminder: flagOf(flags.membershipAgreementReminder),
    privacyPolicyReminder: flagOf(flags.privacyPolicyReminder),
  }
}

/** The service also sends booleans for 0 and 1. A missing flag means neither. */
type SentCheck = { [Flag in keyof AgreementCheck]: 0 | 1 | boolean }

const flagOf = (flag?: 0 | 1 | boolean) => (flag === undefined ? undefined : flag ? 1 : 0)

/** Ids of the sites where the user is most often. */
export async function getLbsCommon() {
  return (await get.list<string | number>(`${PROFILE}/customer/lbs/common`)).map(String)
}

/** Rejects without a reason if nobody is signed in or the user has no default site. */
export async function getDefaultLbs() {
  if (!isLogin()) return Promise.reject()
  const url = `${PROFILE}/customer/default/lbs`
  const site = await get.optional<{ lbsId: string }>(url, {}, { shouldRefreshToken: false })
  return site ?? Promise.reject()
}

/** Returns whether a chosen site may be saved as the default now. */
export async function updateDefaultLbs(lbsId: string): Promise<boolean> {
  return POINTS_MODEL_LBS[stage].some((site) => site.lbsId === lbsId) || isLogin()
}

/** The user's identities in the flagship project. */
export async function getMBXUserInfo() {
  return identitiesAt('/customer/identities/mbx/list')
}

export async function getVIPIntegral(): Promise<VIPIntegral | null> {
  const member = await get.optional<Partial<VIPIntegral>>(`${POINTS}/member/current`)
  // For users who aren't members, the service may return an empty record.
  if (!member || Object.keys(member).length === 0) return null
  const points = amountOf(member.currnentintegral)
  return { grade: '', gradeName: '', grades: [], vipcode: '', ...member, currnentintegral: points }
}

/** Resolves with any `code`, because the form has its own texts for some. */
export async function getEmailCode(request: { email: string; tenantId: string }) {
  return post.reply<ResponseEnvelope>(`${PROFILE}/send/email/identity`, request, { skipCodeCheck: true })
}
