import { useAppStore } from '@/store/app'
import { get } from './config/request'

const MESSAGE_CENTER = '/message-center/v1'

export type BizType = 'NOTICE' | 'MESSAGE'

export interface Enclosure {
  name: string
  url: string
}

/** What the property tells everybody in some buildings. */
export interface Announcement {
  id: string
  title: string
  projectName: string
  buildings: { buildingId: string; buildingName: string }[]
  enclosures: Enclosure[]
  /** HTML */
  content: string
}

/** What somebody tells the user. */
export interface Notice extends Announcement {
  /** "YYYY-MM-DD HH:mm:ss" */
  sendTime: string
  createUserName: string
  isRead: boolean
}

/** What a service tells the user about something of his. */
export interface Message {
  id: string
  messageType: string
  /** May hold tags. */
  content: string
  /** "YYYY-MM-DD HH:mm:ss" */
  createTime: string
  isRead: boolean
  /** Some services leave it away. */
  params?: MessageParams | null
}

/** What the message is about; each type has its own. */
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
  bizTypeUnreadNum: Record<BizType, number>
}

type PageQuery = { page: number; size: number }

/** Without a `businessType` the announcements of the current site. */
export async function getAnnouncementsApi(
  query: PageQuery & { businessType?: 'APARTMENT' | 'MARKET_OFFICE'; projectId?: string; lbsId?: string },
) {
  const completed = query.businessType ? query : { ...query, ...currentSite() }
  const config = { isHandleError: false }
  return get.page<Pick<Announcement, 'id' | 'title'>>(
    `${MESSAGE_CENTER}/announcement/userList`,
    completed,
    config,
  )
}

function currentSite() {
  const { format, projectId, id } = useAppStore().lbsDefault
  const isHome = format === 'APARTMENT' || format === 'RESIDENCE'
  return { businessType: isHome ? 'APARTMENT' : 'MARKET_OFFICE', projectId, lbsId: id }
}

export async function getAnnouncementDetailApi(id: string) {
  return get.record<Announcement>(`${MESSAGE_CENTER}/announcement/detail`, { id })
}

export async function getNoticeApi(query: PageQuery) {
  return get.page<Notice>(`${MESSAGE_CENTER}/notice/userList`, query)
}

/** `msgTags`: the chosen tags, joined by ",". */
export async function getMessageApi(query: PageQuery & { msgTags: string }) {
  return get.page<Message>(`${MESSAGE_CENTER}/message/list`, query)
}

export async function getNoticeDetailApi(id?: string, noticeId?: string) {
  const query = { id: id || undefined, noticeId: noticeId || undefined }
  return get.record<Notice>(`${MESSAGE_CENTER}/notice/userDetail`, query)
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
  return get.record<UnreadCounts>(url, { bizTypes: bizTypes.join(',') }, { isHandleError: false })
}

/** Rejects with false when the counts can't be had. */
export async function hasUnread(): Promise<boolean> {
  const { totalUnreadNum } = await getUnreadNum(['NOTICE', 'MESSAGE']).catch(() => Promise.reject(false))
  return totalUnreadNum > 0
}

/** Counts a launch that a campaign caused. */
export async function unifiedCount(query: { external_id?: string; sa_utm?: string; task_id?: string }) {
  const config = { requireLogin: false, skipCodeCheck: true }
  return get.done('/message-distribution/v1/unified/counter', query, config)
}
