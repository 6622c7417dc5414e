import { expect, test } from 'vitest'
import { arrives, back, openApp, page, see, signIn, tap } from './phone.ts'

const LIST = '/pages/account/message-list'

/** A message of each kind, and the page that it opens. */
const LINKS = [
  ['厨房水龙头滴水', 'pages/repair/detail-repair/detail-repair?id=R20250601001'],
  ['有新的物业账单', 'pages/package-profile/property-payment/bill-list?source_id='],
  ['企业身份认证已通过', 'pages/package-profile/user-auth/my-auth/my-auth?id='],
  ['周子墨申请加入', 'pages/residence/list?roomId=b-104-0801&lbsId=1002'],
  ['访客已收到邀请', 'pages/access/visitor/visitor?isuser=1&f=O&vid='],
  ['望江贵宾室待支付', 'pages/package-profile/space/order/detail?orderNo=space-order-3'],
  ['苏晚提交了月泊卡申请', 'pages/package-parking/application-detail?orderNo=parking-2'],
  ['月泊卡待支付', 'pages/package-parking/webview?orderNo=parking-9'],
  ['物品购买申请已通过', 'pages/package-apply/apply-detail?requestId=request-1&form=message-list'],
] as const

test('messages are filtered by topic, open the page that they are about, and then count as read', async () => {
  const app = await openApp(`/#${LIST}`)
  await signIn(app, '13800000001')
  const messages = page(app).getByRole('tab', { name: '消息' })
  const all = page(app).getByRole('button', { name: '全部', exact: true })
  await messages.click()
  await page(app).getByRole('tab', { name: '消息 15' }).waitFor()

  await tap(app, /^泊车$/)
  await tap(app, /^拜访$/)
  await see(app, '没有更多了')
  expect(await page(app).locator('.topic').allInnerTexts()).toEqual(['拜访', ...Array(7).fill('泊车')])
  await all.click()

  for (const [text, target] of LINKS) {
    await page(app).getByRole('button', { name: text }).click()
    await arrives(app, `/${target}`)
    await back(app)
    await arrives(app, LIST)
  }
  await page(app)
    .getByRole('tab', { name: `消息 ${15 - LINKS.length}` })
    .waitFor()

  // If the app has no page for a message, it says so, and the message still counts as read.
  const yoga = page(app).getByRole('button', { name: '空中花园瑜伽课' })
  await yoga.locator('.dot').waitFor()
  await yoga.click()
  await app.getByText('正在开发中').waitFor()
  await yoga.locator('.dot').waitFor({ state: 'detached' })
  await tap(app, '储物柜将于明日到期')
  await app.getByText('LOCKER_REMINDER').waitFor()

  await tap(app, '全部标为已读')
  await app.getByText('已经全部标为已读').waitFor()
  await expect.poll(() => messages.innerText()).toBe('消息')
  // The service knows it, too, and the notices are still unread.
  await app.reload()
  await page(app)
    .getByRole('tab', { name: /通知 \d/ })
    .waitFor()
  expect(await messages.innerText()).toBe('消息')
  await messages.click()
  await tap(app, '全部标为已读')
  await app.getByText('您暂无未读消息').waitFor()
})

test('an announcement is read with its attachments', async () => {
  const app = await openApp('/#/pages/account/message?type=A&id=announcement-1')
  await signIn(app, '13800000001')
  await see(app, '澜湾 1号楼,2号楼')
  await page(app).getByText('大堂公告').click()
  await app.locator('img[src^="blob:"]').waitFor()
  await app.goBack()
  const document = app.context().waitForEvent('page')
  await page(app).getByText('空调运行时间表').click()
  expect((await document).url()).toContain('air-conditioning.pdf')
  await page(app).getByRole('link', { name: '服务申请' }).click()
  await arrives(app, '/pages/package-apply/apply-list')
})
