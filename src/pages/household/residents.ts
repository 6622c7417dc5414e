import type { AuthorizedRoom, RoomResident } from '@/apis/residence'
import {
  auditResidenceAPI,
  deleteResidenceAPI,
  getResidentListAPI,
  updateAuthorizationAPI,
} from '@/apis/residence'
import { STATUS_LOOKS, type StatusLook } from '@/components/status-tag/statusLook'
import type { TextKey } from '@/lang'

/*
 * The rules for managing the residents of a household. Each user has a level in each room: 0 is a resident, 1 an
 * authorised resident, higher levels are the owner.
 */

export const MOST_FAMILY_MEMBERS = 5

export const isFamily = ({ auditType }: Pick<RoomResident, 'auditType'>) => auditType === 'FAMILY_MEMBERS'

/** The project's name is included, because two rooms of a building may have the same name. */
export const nameOfRoom = ({ projectName, buildingName }: AuthorizedRoom) =>
  [projectName, buildingName].filter(Boolean).join('-')

/** Returns each room that the user manages once. An owner who is also the tenant has the owner's rights. */
export function managedRooms(rooms: readonly AuthorizedRoom[]): AuthorizedRoom[] {
  const byLevel = rooms
    .filter(({ authorizer }) => authorizer >= 1)
    .sort((one, other) => other.authorizer - one.authorizer)
  const ids = new Set(rooms.map(({ roomNumber }) => roomNumber))
  return [...ids].flatMap((id) => byLevel.find(({ roomNumber }) => roomNumber === id) ?? [])
}

/**
 * Returns all residents of a room. The service returns them page by page, and the size of the family is only known at
 * the end.
 */
export async function residentsOf(
  room: Omit<Parameters<typeof getResidentListAPI>[0], 'page'>,
): Promise<RoomResident[]> {
  const residents = new Map<string, RoomResident>()
  for (let page = 0; ; page += 1) {
    const { content, last } = await getResidentListAPI({ ...room, page })
    const count = residents.size
    for (const resident of content) residents.set(resident.id, resident)
    if (last || residents.size === count) return [...residents.values()]
  }
}

type CardText = Extract<TextKey, `pages.residence.list.components.residenceCard.${string}`>
const text = <Name extends string>(name: Name) =>
  `pages.residence.list.components.residenceCard.${name}` as const

// --- What can be done to a resident --------------------------------------------------------------------------------

export type ResidentAction = 'reject' | 'approve' | 'delete' | 'deleteFamily' | 'authorize' | 'withdraw'

interface ActionRow {
  button: CardText
  /** The title of the question. */
  title: CardText
  content?: CardText
  confirm?: CardText
  cancel?: CardText
  send(id: string): Promise<void>
  done: CardText
}

export const ACTIONS: Record<ResidentAction, ActionRow> = {
  reject: {
    button: text('rejectButton'),
    title: text('rejectTitle'),
    send: deleteResidenceAPI,
    done: text('approveReject'),
  },
  approve: {
    button: text('passButton'),
    title: text('defaultTitle'),
    send: (id) => auditResidenceAPI(id, 2),
    done: text('approveAccess'),
  },
  delete: {
    button: text('deleteButton'),
    title: text('deleteTitle'),
    content: text('deleteContent'),
    send: deleteResidenceAPI,
    done: text('deleteSuccess'),
  },
  deleteFamily: {
    button: text('deleteButton'),
    title: text('deleteFMTitle'),
    content: text('deleteFMContent'),
    send: deleteResidenceAPI,
    done: text('deleteSuccess'),
  },
  authorize: {
    button: text('authorizedButton'),
    title: text('authorizedTitle'),
    content: text('authorizeContent'),
    send: (id) => updateAuthorizationAPI(1, id),
    done: text('authSuccess'),
  },
  withdraw: {
    button: text('unauthorizedButton'),
    title: text('unauthorizedTitle'),
    content: text('unauthorizeContent'),
    cancel: text('offCancel'),
    confirm: text('confirmCancel'),
    send: (id) => updateAuthorizationAPI(0, id),
    done: text('cancelAuth'),
  },
}

/** Returns what a user of this level may do, in the order of the buttons. */
export function actionsFor(
  resident: Pick<RoomResident, 'auditType' | 'mobile' | 'status' | 'authorizer'>,
  level: number,
  ownNumber: string | undefined,
): ResidentAction[] {
  if (level < 1) return []
  if (isFamily(resident)) return ['deleteFamily']
  if (resident.mobile === ownNumber) return []
  if (resident.status === 1) return ['reject', 'approve']
  // An owner manages everybody but other owners. An authorised resident only manages residents without rights.
  const isManageable = level > 1 ? resident.authorizer <= 1 : resident.authorizer < 1
  if (!isManageable) return []
  if (resident.status !== 2) return ['delete']
  return ['delete', resident.authorizer >= 1 ? 'withdraw' : 'authorize']
}

// --- How a resident is shown ---------------------------------------------------------------------------------------

const STATUSES: Record<number, StatusLook> = {
  1: STATUS_LOOKS.waiting,
  2: STATUS_LOOKS.verified,
  3: STATUS_LOOKS.disabled,
}

/** For family members, the status says whether the gates know their face. */
const FACES: Record<number, StatusLook> = {
  0: STATUS_LOOKS.withoutFace,
  1: STATUS_LOOKS.withFace,
}

/** Returns undefined for a status that the app doesn't know. */
export function statusOf(resident: RoomResident): { text: CardText; look: StatusLook } | undefined {
  const { facePicStatus = 0, status } = resident
  if (isFamily(resident)) {
    const look = FACES[facePicStatus]
    return look && { text: text(`uploadStatus${facePicStatus}`), look }
  }
  const look = STATUSES[status]
  return look && { text: text(`status${status}`), look }
}

export function roleOf({ authorizer }: Pick<RoomResident, 'authorizer'>): CardText {
  if (authorizer > 1) return text('proprietorUser')
  return authorizer === 1 ? text('authorisedUser') : text('unauthorisedUser')
}
