import { Hono } from 'hono'
import type { Announcement, Message, Notice, UnreadCounts } from '../src/apis/messageCenter'
import type { CustomerUser } from '../src/store/records'
import { daysAgo, people } from './people'
import { found, ok } from './reply'
import { resultPage } from './resultPage'
import { signedIn } from './session'
import { siteOf } from './world'

interface Inbox {
  notices: Notice[]
  /** The app's filter asks for messages by their tags. */
  messages: (Message & { tag: string })[]
}

const resident = people[0]!

const inboxes = new Map<CustomerUser, Inbox>([
  [
    resident.user,
    {
      notices: [
        notice(
          'notice-1',
          '2号楼电梯检修通知',
          '<p>2号楼3号电梯将于本周六 08:00 至 12:00 检修，请使用其他电梯。</p>',
          false,
        ),
        notice(
          'notice-2',
          'Fire drill on Thursday',
          '<p>The drill starts at 15:00. Please follow the floor wardens.</p>',
          false,
        ),
        notice('notice-3', '停车场地面翻新完成', '<p>B2 层已恢复开放，感谢您的耐心。</p>', true),
      ],
      messages: [
        message('message-1', 'repair', 'repair', '您的报修单已派单，工程师将于今日 14:00 上门。', {
          orderNo: 'R20250601001',
        }),
        message('message-2', 'BILL_NOTICE', 'bill', '澜湾公寓-0801 有新的物业账单。', {}),
        message('message-3', 'MY_AUTH_PAGE', 'tenant_staff_audit', '您的企业身份认证已通过。', {}),
        message('message-4', 'ROOM_AUTHORIZER_AUDIT', 'tenant_staff_audit', '周子墨申请加入澜湾公寓-0801。', {
          roomId: 'b-104-0801',
          lbsId: '1002',
        }),
      ],
    },
  ],
])

function notice(id: string, title: string, content: string, isRead: boolean): Notice {
  return {
    id,
    title,
    content,
    isRead,
    sendTime: daysAgo(2),
    createUserName: '澜湾物业服务中心',
    projectName: siteOf(resident.lbsId).project.name,
    buildings: [],
    enclosures: [],
  }
}

function message(id: string, messageType: string, tag: string, content: string, params: Message['params']) {
  return { id, messageType, tag, content, params, createTime: daysAgo(1), isRead: false }
}

const inboxOf = (user: CustomerUser) => inboxes.get(user) ?? { notices: [], messages: [] }

const unreadIn = (list: { isRead: boolean }[]) => list.filter(({ isRead }) => !isRead).length

const announcements: Announcement[] = [
  ['夏季空调运行时间调整', '<p>自 6 月 1 日起，中央空调运行时间为工作日 08:00 至 19:00。</p>'],
  ['Weekend market in the plaza', '<p>Local growers and bakers, this Saturday from 10:00 to 17:00.</p>'],
].map(([title = '', content = ''], index) => ({
  id: `announcement-${index + 1}`,
  title,
  content,
  projectName: '澜湾',
  buildings: [{ buildingId: 'b-101', buildingName: '1号楼' }],
  enclosures: [],
}))

export const messageCenter = new Hono()
  .get('/v1/announcement/userList', signedIn, (context) => ok(context, resultPage(context, announcements)))
  .get('/v1/announcement/detail', signedIn, (context) =>
    found<Announcement>(
      context,
      announcements.find(({ id }) => id === context.req.query('id')),
    ),
  )

  .get('/v1/notice/userList', signedIn, (context) =>
    ok(context, resultPage(context, inboxOf(context.var.user).notices)),
  )
  .get('/v1/notice/userDetail', signedIn, (context) => {
    const { id, noticeId } = context.req.query()
    const opened = inboxOf(context.var.user).notices.find((known) => known.id === (id ?? noticeId))
    if (opened) opened.isRead = true
    return found<Notice>(context, opened)
  })
  .get('/v1/notice/readAll', signedIn, (context) => {
    for (const known of inboxOf(context.var.user).notices) known.isRead = true
    return ok(context, null)
  })

  .get('/v1/message/list', signedIn, (context) => {
    const tags = (context.req.query('msgTags') ?? '').split(',').filter(Boolean)
    const { messages } = inboxOf(context.var.user)
    const chosen = messages.filter(({ tag }) => tags.length === 0 || tags.includes(tag))
    return ok(context, resultPage<Message>(context, chosen))
  })
  .get('/v1/message/read', signedIn, (context) => {
    const opened = inboxOf(context.var.user).messages.find(({ id }) => id === context.req.query('id'))
    if (opened) opened.isRead = true
    return ok(context, null)
  })
  .get('/v1/message/readAll', signedIn, (context) => {
    for (const known of inboxOf(context.var.user).messages) known.isRead = true
    return ok(context, null)
  })

  .get('/v1/common/getUnreadNum', signedIn, (context) => {
    const { notices, messages } = inboxOf(context.var.user)
    const bizTypeUnreadNum = { NOTICE: unreadIn(notices), MESSAGE: unreadIn(messages) }
    return ok<UnreadCounts>(context, {
      totalUnreadNum: bizTypeUnreadNum.NOTICE + bizTypeUnreadNum.MESSAGE,
      bizTypeUnreadNum,
    })
  })

export const messageDistribution = new Hono().get('/v1/unified/counter', (context) => ok(context, null))
