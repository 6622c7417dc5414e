import { useAppStore } from '@/store/app'
import { get } from './config/request'
import { mapPage } from './config/resultPage'
import type { Sent } from './config/sent'

const MESSAGE_CENTER = '/message-center/v1'

export type BizType = 'NOTICE' | 'MESSAGE'

export interface Enclosure {
  name: string
  url: string
}

/** A message from the property to everybody in some buildings. */
export interface Announcement {
  id: string
  title: string
  projectName: string
  buildings: { buildingId: string; buildingName?: string }[]
  enclosures: Enclosure[]
  /** HTML */
  content: string
}

/** A message from a person to the user. */
export interface Notice extends Announcement {
  /** "YYYY-MM-DD HH:mm:ss" */
  sendTime: string
  createUserName?: string
  isRead: boolean
}

/** A message from a service about something that belongs to the user. */
export interface Message {
  id: string
  messageType: string
  /** May contain HTML tags. */
  content: string
  /** "YYYY-MM-DD HH:mm:ss" */
  createTime: string
  isRead: boolean
  params?: MessageParams
}

/** The record that the message is about. Each type has its own fields. */
export type MessageParams = Partial<
  Record<
    | 'orderNo'
    | 'sceneType'
    | 'roomId'
    | 'lbsId'
    | 'format'
    | 'visitorId'
    | 'ismbtr'
    | 'activityId'
    | 'signUpId'
    | 'requestId',
    string
  >
>

export interface UnreadCounts {
  totalUnreadNum: number
  bizTypeUnreadNum: Partial<Record<BizType, number>>
}

// --- Records as the service sends them -----------------------------------------------------------------------------

const completeAnnouncement = ({ enclosures = [], ...record }: Sent<Announcement, 'id'>): Announcement => ({
  title: '',
  projectName: '',
  buildings: [],
  content: '',
  ...record,
  enclosures: enclosures.map((file: Partial<Enclosure>) => ({ name: '', url: '', ...file })),
})

const completeNotice = (notice: Sent<Notice, 'id'>): Notice => ({
  sendTime: '',
  isRead: false,
  ...notice,
  ...completeAnnouncement(notice),
})

// --- Requests ------------------------------------------------------------------------------------------------------

type PageQuery = { page: number; size: number }

/** Without a `businessType`, returns the announcements of the current site. */
export async function getAnnouncementsApi(
  query: PageQuery & { businessType?: 'APARTMENT' | 'MARKET_OFFICE'; projectId?: string; lbsId?: string },
) {
  const completed = query.businessType ? query : { ...query, ...currentSite() }
  const config = { isHandleError: false }
  const url = `${MESSAGE_CENTER}/announcement/userList`
  return mapPage(await get.page<Sent<Announcement, 'id'>>(url, completed, config), completeAnnouncement)
}

function currentSite() {
  const { format, projectId, id } = useAppStore().lbsDefault
  const isHome = format === 'APARTMENT' || format === 'RESIDENCE'
  return { businessType: isHome ? 'APARTMENT' : 'MARKET_OFFICE', projectId, lbsId: id }
}

export async function getAnnouncementDetailApi(id: string) {
  return completeAnnouncement(await get.record(`${MESSAGE_CENTER}/announcement/detail`, { id }))
}

export async function getNoticeApi(query: PageQuery) {
  const url = `${MESSAGE_CENTER}/notice/userList`
  return mapPage(await get.page<Sent<Notice, 'id'>>(url, query), completeNotice)
}

/** `msgTags` are the chosen tags, joined by ",". */
export async function getMessageApi(query: PageQuery & { msgTags: string }) {
  return mapPage(
    await get.page<Sent<Message, 'id'>>(`${MESSAGE_CENTER}/message/list`, query),
    (message): Message => ({ messageType: '', content: '', createTime: '', isRead: false, ...message }),
  )
}

export async function getNoticeDetailApi(id?: string, noticeId?: string) {
  const query = { id: id || undefined, noticeId: noticeId || undefined }
  return completeNotice(await get.record(`${MESSAGE_CENTER}/notice/userDetail`, query))
}

export async function readMessageById(query: { id: string }) {
  return get.done(`${MESSAGE_CENTER}/message/read`, query)
}

export async function readMessageAll() {
  return get.done(`${MESSAGE_CENTER}/message/readAll`)
}

export async function readNoticeAll() {
  return get.done(`${MESSAGE_CENTER}/notice/readAll`)
}

export async function getUnreadNum(bizTypes: BizType[]) {
  const url = `${MESSAGE_CENTER}/common/getUnreadNum`
  const query = { bizTypes: bizTypes.join(',') }
  const counts = await get.optional<Partial<UnreadCounts>>(url, query, { isHandleError: false })
  return { totalUnreadNum: 0, bizTypeUnreadNum: {}, ...counts }
}

/** Rejects with false if the counts can't be loaded. */
export async function hasUnread(): Promise<boolean> {
  const { totalUnreadNum } = await getUnreadNum(['NOTICE', 'MESSAGE']).catch(() => Promise.reject(false))
  return totalUnreadNum > 0
}

/** Counts a launch that a campaign has caused. */
export async function unifiedCount(query: { external_id?: string; sa_utm?: string; task_id?: string }) {
  const config = { requireLogin: false, skipCodeCheck: true }
  return get.done('/message-distribution/v1/unified/counter', query, config)
}
