import type { Format } from '@/environment/formats'
import type { CustomerIdentity } from '@/store/records'
import { completeIdentity, type SentIdentity } from './config/identity'
import { path } from './config/path'
import { del, get, post, put } from './config/request'
import { mapPage } from './config/resultPage'
import type { Sent } from './config/sent'

const USERS = '/profile/v1/customer/users'
const IDENTITIES = '/profile/v1/customer/identities'

/** A room of the user. They manage its household if `authorizer` is 1 or more. */
export type AuthorizedRoom = Pick<
  CustomerIdentity,
  'projectName' | 'buildingName' | 'roomNumber' | 'authorizer' | 'projectId' | 'buildingNumber'
>

export interface RoomResident {
  /** The id of the resident's identity. */
  id: string
  userName: string
  mobile: string
  auditType?: Format | 'FAMILY_MEMBERS'
  /** 1 waiting, 2 approved, 3 disabled. */
  status: 1 | 2 | 3
  authorizer: number
  /** The relation of a family member. */
  positionName?: string
  /** 1: the gates recognise the resident's face. */
  facePicStatus?: 0 | 1
  /** "YYYY-MM-DD HH:mm:ss" */
  createTime?: string
}

export interface IdentityDetail extends CustomerIdentity {
  buildingUnitNumber: string
  /** The address of the face picture. */
  remark?: string
  facePicStatus?: 0 | 1
}

export interface FamilyMember {
  userName: string
  /** The relation: "1" parent, "2" child, "3" other. */
  position: string
  roomId: string
}

export interface Positions {
  duties: { key: string; cnVal: string; enVal: string }[]
  /** The project has a membership for its offices. */
  von?: boolean
}

export async function getApartmentListAPI(query: { lbsId: string }) {
  const rooms = await get.list<Sent<AuthorizedRoom, 'roomNumber'>>(`${IDENTITIES}/authorizedRooms`, query)
  return rooms.map((room): AuthorizedRoom => ({
    projectId: '',
    projectName: '',
    buildingNumber: '',
    buildingName: '',
    authorizer: 0,
    ...room,
  }))
}

export async function getResidentListAPI(query: {
  projectId: string
  buildingId: string
  roomId: string
  lbsId: string
  page: number
}) {
  const residents = await get.page<Sent<RoomResident, 'id' | 'status'>>(`${IDENTITIES}/roomUserPage`, query)
  return mapPage(residents, (resident): RoomResident => ({
    userName: '',
    mobile: '',
    authorizer: 0,
    ...resident,
  }))
}

/** 1 allows a resident to manage the household, 0 withdraws that. */
export async function updateAuthorizationAPI(authorizer: 0 | 1, id: string) {
  return put.done(`${IDENTITIES}/authorize`, { authorizer, id })
}

export async function auditResidenceAPI(id: string, status: RoomResident['status']) {
  return put.done(`${IDENTITIES}/audit`, { id, status })
}

/** Removes a resident, or rejects an applicant. */
export async function deleteResidenceAPI(id: string) {
  return del.done(IDENTITIES + path`/${id}`, { id })
}

export async function addFamilyMemberAPI({ userName, position, roomId }: FamilyMember) {
  return post.done(`${IDENTITIES}/addFamilyMembers`, { userName, position, roomId })
}

export async function getAuthDetailAPI(id: string): Promise<IdentityDetail> {
  const identity = await get.record<SentIdentity & Partial<IdentityDetail>>(IDENTITIES + path`/${id}`)
  return { buildingUnitNumber: '', ...completeIdentity(identity) }
}

/** A refusal contains no positions. */
export async function getPositionAPI(query: { projectId: string }) {
  const url = `${USERS}/duties`
  const { duties = [], von } = await get.reply<Partial<Positions>>(url, query, { skipCodeCheck: true })
  return { duties, von }
}
