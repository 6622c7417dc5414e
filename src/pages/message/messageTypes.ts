import type { Message, MessageParams } from '@/apis/messageCenter'
import { navigationHere, pageAddress, type Fields } from '@/app/routing/navigation'
import type { PageName } from '@/app/routing/pages'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { TOPICS, type Topic } from './topics'

interface MessageType {
  topic: Topic
  /** The parameter that contains the id of the message's record. */
  about?: keyof MessageParams
  link(id: string, message: Message): Link
}

export interface Link {
  address: string
  open(): unknown
}

function to<Name extends PageName>(page: Name, fields?: Fields<Name>): Link {
  return {
    address: pageAddress(page as PageName, fields as object),
    open: () => navigationHere().navigateTo(page as PageName, fields as object),
  }
}

/** Some messages lead to pages that the app doesn't have. */
const toMissingPage = (address: string): Link => ({
  address,
  open: () => showToast({ title: t('pages.account.developing') }),
})

const spaceOrder: MessageType = {
  topic: TOPICS.space,
  about: 'orderNo',
  link: (orderNo) => to('space/order-detail', { orderNo }),
}

const parkingOrder: MessageType = {
  topic: TOPICS.parking,
  about: 'orderNo',
  link: (orderNo, { params }) =>
    to('partner/monthly-parking-order', {
      orderNo,
      pageEvent: 'redirectTo',
      sceneType: params?.sceneType || undefined,
    }),
}

/** Links to a visitor's pass use these letters for the format of its site. */
const FORMAT_LETTERS: Partial<Record<string, string>> = { MARKET_OFFICE: 'O', APARTMENT: 'A', RESIDENCE: 'R' }

/** By the names that the message service uses. */
const MESSAGE_TYPES: Partial<Record<string, MessageType>> = {
  repair: {
    topic: TOPICS.repair,
    about: 'orderNo',
    link: (id, message) => to('repair/repair-detail', { id, messageId: message.id }),
  },
  FLEXIBLE_SPACE_ORDER_PAY: spaceOrder,
  FLEXIBLE_SPACE_NEAR_USE: spaceOrder,
  FLEXIBLE_SPACE_NEAR_ENDING: spaceOrder,
  FLEXIBLE_SPACE_ORDER_CANCEL: spaceOrder,
  BILL_NOTICE: {
    topic: TOPICS.bill,
    link: (_, message) => to('property-fee/bill-list', { source_id: message.id, source_type: '消息页' }),
  },
  MONTH_PARKING_ORDER_AUTHORIZER_APPROVED: parkingOrder,
  MONTH_PARKING_ORDER_TO_BE_PAID: parkingOrder,
  MONTH_PARKING_ORDER_CANCELLED: parkingOrder,
  MONTH_PARKING_ORDER_NEAR_EXPIRED: parkingOrder,
  MONTH_PARKING_ORDER_PAID: parkingOrder,
  MONTH_PARKING_ORDER_COMPLETED: parkingOrder,
  // Another user's application, which this user has to decide.
  MONTH_PARKING_ORDER_CREATED: {
    topic: TOPICS.parking,
    about: 'orderNo',
    link: (orderNo, { params }) =>
      to('monthly-parking/application-detail', { orderNo, sceneType: params?.sceneType || undefined }),
  },
  MY_AUTH_PAGE: {
    topic: TOPICS.identity,
    link: (_, message) => to('identity/identity-list', { id: message.id }),
  },
  TENANT_STAFF_AUDIT: {
    topic: TOPICS.identity,
    link: () => toMissingPage('/pages/package-staff/index/index'),
  },
  ROOM_AUTHORIZER_AUDIT: {
    topic: TOPICS.identity,
    about: 'roomId',
    link: (roomId, { params }) => to('household/household', { roomId, lbsId: params?.lbsId }),
  },
  INVITE_VISITOR: {
    topic: TOPICS.visit,
    about: 'visitorId',
    link: (vid, { params }) =>
      to('visitor/visitor-pass', {
        isuser: 1,
        f: FORMAT_LETTERS[params?.format ?? ''],
        vid,
        ismbtr: params?.ismbtr,
      }),
  },
  ACTIVITY_NOTICE: {
    topic: TOPICS.activity,
    about: 'activityId',
    link: (id) => toMissingPage(`/pages/package-community/activity-detail?id=${encodeURIComponent(id)}`),
  },
  ACTIVITY_SIGNUP_NOTICE: {
    topic: TOPICS.activity,
    about: 'signUpId',
    link: (id) => toMissingPage(`/pages/package-community/sign-up-detail?id=${encodeURIComponent(id)}`),
  },
  CUSTOMIZED_PROCESS_PAYMENT: {
    topic: TOPICS.application,
    about: 'requestId',
    link: (requestId) => to('application/application-detail', { requestId, form: 'message-list' }),
  },
}

/** Returns undefined for types that this version of the app doesn't know. */
export const topicOf = ({ messageType }: Message): Topic | undefined => MESSAGE_TYPES[messageType]?.topic

/** Returns the page for a message; undefined if its type is unknown or it lacks the id of its record. */
export function linkOf(message: Message): Link | undefined {
  const type = MESSAGE_TYPES[message.messageType]
  if (!type?.about) return type?.link('', message)
  const id = message.params?.[type.about]
  return id ? type.link(id, message) : undefined
}
