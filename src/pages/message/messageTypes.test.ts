import { expect, test } from 'vitest'
import type { Message } from '@/apis/messageCenter'
import '@/store'
import { linkOf } from './messageTypes'

test.each<[messageType: string, params: Message['params'], address: string | undefined]>([
  [
    'MONTH_PARKING_ORDER_PAID',
    { orderNo: '8', sceneType: '' },
    '/pages/package-order/parking-order-detail?orderNo=8&pageEvent=redirectTo',
  ],
  [
    'MONTH_PARKING_ORDER_CANCELLED',
    { orderNo: '8', sceneType: 'REFUND' },
    '/pages/package-order/parking-order-detail?orderNo=8&pageEvent=redirectTo&sceneType=REFUND',
  ],
  ['MONTH_PARKING_ORDER_CREATED', { orderNo: '8' }, '/pages/package-parking/application-detail?orderNo=8'],
  [
    'INVITE_VISITOR',
    { visitorId: '5', format: 'APARTMENT' },
    '/pages/access/visitor/visitor?isuser=1&f=A&vid=5',
  ],
  [
    'BILL_NOTICE',
    undefined,
    '/pages/package-profile/property-payment/bill-list?source_id=m%261&source_type=%E6%B6%88%E6%81%AF%E9%A1%B5',
  ],
  ['ACTIVITY_NOTICE', { activityId: '3' }, '/pages/package-community/activity-detail?id=3'],
  ['repair', undefined, undefined],
  ['FLEXIBLE_SPACE_NEAR_USE', {}, undefined],
  ['LOCKER_REMINDER', {}, undefined],
])('a message %s with %j opens %s', (messageType, params, address) => {
  const message: Message = { id: 'm&1', messageType, params, content: '', createTime: '', isRead: false }
  expect(linkOf(message)?.address).toBe(address)
})
