import { Hono, type Context } from 'hono'
import type {
  Announcement,
  Enclosure,
  Message,
  MessageParams,
  Notice,
  UnreadCounts,
} from '../../src/apis/messageCenter'
import type { CustomerUser } from '../../src/store/records'
import { ok, refuseUnknown } from '../reply'
import { resultPage } from '../resultPage'
import { signedIn } from '../session'
import { people, userWith } from '../world/people'
import { daysAgo } from '../world/stamps'
import { invitations } from './visitors'

interface Inbox {
  notices: Notice[]
  /** The app filters messages by tag. */
  messages: (Message & { tag: string })[]
}

const resident = people[0]!

const LIFT = { name: '检修安排.pdf', url: '/bucket/samples/lift-maintenance.pdf' }
const AIR_CONDITIONING = { name: '空调运行时间表.pdf', url: '/bucket/samples/air-conditioning.pdf' }
const LOBBY = { name: '大堂公告.jpg', url: '/api/cms/pictures/account/bg.jpg' }
const LOGO = { name: '楼宇标识.png', url: '/api/cms/pictures/home/velmora_logo.png' }

// --- Announcements: from the property to everybody --------------------------------------------------------------------

const OWN_TOWERS = ['1号楼', '2号楼']

const announcements = [
  announcement(
    '夏季空调运行时间调整',
    `<p>自 6 月 1 日起，中央空调运行时间为工作日 <strong>08:00 至 19:00</strong>。</p>
    <table><tr><th>楼层</th><th>加时空调</th></tr><tr><td>1F 至 9F</td><td>可申请至 21:00</td></tr><tr><td>10F 以上</td><td>可申请至 22:00</td></tr></table>
    <p>如需加时，请提前一个工作日在“<a href="/pages/package-apply/apply-list">服务申请</a>”中提交。</p>`,
    [AIR_CONDITIONING, LOBBY],
  ),
  announcement(
    'Weekend market in the plaza',
    '<p>Local growers and bakers, this Saturday from 10:00 to 17:00.</p>',
  ),
  announcement(
    '地铁连通道开放',
    '<p>1号楼地下一层至地铁 2 号口的连通道已开放，开放时间 06:30 至 23:00。</p>',
  ),
  announcement('台风天气安全提示', '<p>请关好门窗，收好露台物品。地下车库入口已备好防汛挡板。</p>'),
  announcement(
    'New bicycle storage',
    '<p>Sixty covered places next to the north entrance, open all day.</p>',
  ),
  announcement('垃圾分类投放点调整', '<p>2号楼投放点移至货运通道西侧。</p>'),
  announcement('大堂绿植更换', '<p>本周五 20:00 后进行，期间请走侧门。</p>'),
  announcement('Flu shots at the clinic', '<p>Every Tuesday in October, no appointment needed.</p>'),
  announcement('货梯预约方式变更', '<p>自下月起，货梯使用请在“服务申请”中预约。</p>'),
  announcement('年度消防检测完成', '<p>全部设备运行正常，感谢配合。</p>'),
  announcement('春节期间服务安排', '<p>前台与安保照常服务，保洁时间调整为 09:00 至 16:00。</p>'),
  announcement('空中花园开放', '<p>18 层空中花园向全体租户开放，工作日 08:00 至 20:00。</p>'),
].map((record, index) => ({ ...record, id: `announcement-${index + 1}` }))

function announcement(title: string, content: string, enclosures: Enclosure[] = []): Announcement {
  return {
    id: '',
    title,
    content,
    enclosures,
    projectName: '澜湾',
    buildings: OWN_TOWERS.map((buildingName, index) => ({ buildingId: `b-10${index + 1}`, buildingName })),
  }
}

// --- Notices: from the property to single users -----------------------------------------------------------------------

const notices = [
  notice(
    '2号楼电梯检修通知',
    '<p>2号楼3号电梯将于本周六 08:00 至 12:00 检修，请使用其他电梯。</p><p>检修期间<em>货梯</em>照常运行。</p>',
    [LIFT, LOGO],
  ),
  notice('Fire drill on Thursday', '<p>The drill starts at 15:00. Please follow the floor wardens.</p>'),
  notice('停车场地面翻新完成', '<p>B2 层已恢复开放，感谢您的耐心。</p>'),
  notice('您预订的听潮会议室已准备就绪', '<p>投影与视频会议设备已调试完毕，茶水台在会议室左侧。</p>'),
  notice('外墙清洗安排', '<p>下周一至周三清洗南侧外墙，请关闭窗户并收起窗帘。</p>'),
  notice(
    'Parcel waiting at the front desk',
    '<p>A parcel for Sailfar Technology, 1201, can be collected until 20:00.</p>',
  ),
  notice('门禁系统升级', '<p>周日 00:00 至 04:00 升级，期间请使用实体卡。</p>'),
  notice('管理费发票已寄出', '<p>纸质发票将于三个工作日内送达。</p>'),
  notice('租户问卷邀请', '<p>请用两分钟告诉我们您对楼宇服务的看法。</p>'),
  notice('Water supply interruption', '<p>Floors 10 to 18, Sunday from 02:00 to 04:00.</p>'),
  notice('欢迎入驻澜湾', '<p>欢迎！有任何需要，请到 1 层物业服务中心找我们。</p>'),
  notice('通行证领取提醒', '<p>请携带身份证件到 1 层物业服务中心领取。</p>'),
].map((record, index) => ({
  ...record,
  id: `notice-${index + 1}`,
  sendTime: daysAgo(2.3 + index * 4.6),
  isRead: index > 1,
}))

function notice(title: string, content: string, enclosures: Enclosure[] = []): Notice {
  return {
    ...announcement(title, content, enclosures),
    sendTime: '',
    createUserName: '澜湾物业服务中心',
    isRead: false,
  }
}

// --- Messages: from the services, about the user's own orders and identities ------------------------------------------

const visitorId = invitations.find(({ id }) => id === 'invitation-2')?.visitors[0]?.id

const messages = [
  message('repair', 'repair', '您的报修单<b>厨房水龙头滴水</b>已派单，工程师将于今日 14:00 上门。', {
    orderNo: 'R20250601001',
  }),
  message('BILL_NOTICE', 'bill', '澜湾公寓-0801 有新的物业账单。'),
  message('MY_AUTH_PAGE', 'tenant_staff_audit', '您在远帆科技的企业身份认证已通过。'),
  message('ROOM_AUTHORIZER_AUDIT', 'tenant_staff_audit', '周子墨申请加入澜湾公寓-0801。', {
    roomId: 'b-104-0801',
    lbsId: '1002',
  }),
  message('INVITE_VISITOR', 'invite_visitor', '您的访客已收到邀请。', {
    format: 'MARKET_OFFICE',
    visitorId,
    ismbtr: 'true',
  }),
  message('FLEXIBLE_SPACE_ORDER_PAY', 'flexible_space', '您预订的望江贵宾室待支付。', {
    orderNo: 'space-order-3',
  }),
  message('FLEXIBLE_SPACE_NEAR_USE', 'flexible_space', '您预订的听潮会议室即将开始使用。', {
    orderNo: 'space-order-2',
  }),
  message('FLEXIBLE_SPACE_NEAR_ENDING', 'flexible_space', '您使用的灵活工位即将到时。', {
    orderNo: 'space-order-1',
  }),
  message('MONTH_PARKING_ORDER_CREATED', 'month_parking', '苏晚提交了月泊卡申请，请审核。', {
    orderNo: 'parking-2',
  }),
  message('MONTH_PARKING_ORDER_AUTHORIZER_APPROVED', 'month_parking', '您的月泊卡申请已通过企业审核。', {
    orderNo: 'parking-1',
  }),
  message('MONTH_PARKING_ORDER_TO_BE_PAID', 'month_parking', '您的月泊卡待支付。', { orderNo: 'parking-9' }),
  message('CUSTOMIZED_PROCESS_PAYMENT', 'customized_process', '您的物品购买申请已通过，请完成支付。', {
    requestId: 'request-1',
  }),
  message('TENANT_STAFF_AUDIT', 'tenant_staff_audit', '有 2 位员工等待您审核。'),
  message('ACTIVITY_NOTICE', 'activity', '空中花园瑜伽课本周五开课。', { activityId: 'activity-1' }),
  message('ACTIVITY_SIGNUP_NOTICE', 'activity', '您已报名周末亲子烘焙。', { signUpId: 'sign-up-1' }),
  message('FLEXIBLE_SPACE_ORDER_CANCEL', 'flexible_space', '您的空间订单已取消。', {
    orderNo: 'space-order-3',
  }),
  message('MONTH_PARKING_ORDER_PAID', 'month_parking', '您的月泊卡已支付。', { orderNo: 'parking-1' }),
  message('MONTH_PARKING_ORDER_COMPLETED', 'month_parking', '您的月泊卡已生效。', { orderNo: 'parking-1' }),
  message('MONTH_PARKING_ORDER_NEAR_EXPIRED', 'month_parking', '您的月泊卡将于 7 天后到期。', {
    orderNo: 'parking-1',
  }),
  message('MONTH_PARKING_ORDER_CANCELLED', 'month_parking', '您的月泊卡订单已退款。', {
    orderNo: 'parking-1',
    sceneType: 'REFUND',
  }),
  // A type that the app doesn't know.
  message('LOCKER_REMINDER', '', '您的储物柜将于明日到期。'),
].map(asReceived)

/** For a user with homes in several projects. The params of a bill message don't name the home. */
const aboutOtherPlaces = [
  message('BILL_NOTICE', 'bill', '云间府-0201 有新的物业账单。'),
  message('MONTH_PARKING_ORDER_NEAR_EXPIRED', 'month_parking', '您的月泊卡 粤A·2M640 将于 7 天后到期。', {
    orderNo: 'parking-12',
  }),
  message('MONTH_PARKING_ORDER_TO_BE_PAID', 'month_parking', '您的月泊卡 粤B·9C271 待支付。', {
    orderNo: 'parking-14',
  }),
  message('repair', 'repair', '您的报修单<b>厨房插座跳闸</b>已完成维修，请支付。', {
    orderNo: 'R20250601021',
  }),
  message('ROOM_AUTHORIZER_AUDIT', 'tenant_staff_audit', '宋时安申请加入珠岸公寓-0702。', {
    roomId: 'b-1501-0702',
    lbsId: '1501',
  }),
  message('CUSTOMIZED_PROCESS_PAYMENT', 'customized_process', '您的物品购买申请已通过，请完成支付。', {
    requestId: 'request-31',
  }),
  message('FLEXIBLE_SPACE_ORDER_PAY', 'flexible_space', '您预订的灵活工位待支付。', {
    orderNo: 'space-order-12',
  }),
  message('BILL_NOTICE', 'bill', '湾际停车场 P1-204 有新的物业账单。'),
].map(asReceived)

function asReceived<Draft extends object>(record: Draft, index: number) {
  return {
    ...record,
    id: `message-${index + 1}`,
    createTime: daysAgo(0.2 + index * 1.7),
    isRead: index > 14,
  }
}

function message(messageType: string, tag: string, content: string, params: MessageParams = {}) {
  return { id: '', messageType, tag, content, params, createTime: '', isRead: false }
}

const inboxes = new Map<CustomerUser, Inbox>([
  [resident.user, { notices, messages }],
  [userWith('13800000011'), { notices: [], messages: aboutOtherPlaces }],
])

const inboxOf = (user: CustomerUser) => inboxes.get(user) ?? { notices: [], messages: [] }

const unreadIn = (list: { isRead: boolean }[]) => list.filter(({ isRead }) => !isRead).length

/** Completes the addresses of the attachments. */
function inFull<Content extends Announcement>(context: Context, record: Content | undefined) {
  if (!record) return refuseUnknown(context)
  const enclosures = record.enclosures.map(({ name, url }) => ({
    name,
    url: new URL(url, context.req.url).href,
  }))
  return ok<Content>(context, { ...record, enclosures })
}

export const messageCenter = new Hono()
  .get('/v1/announcement/userList', signedIn, (context) => ok(context, resultPage(context, announcements)))
  .get('/v1/announcement/detail', signedIn, (context) =>
    inFull(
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
    return inFull(context, opened)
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
