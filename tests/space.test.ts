import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { button, dialog, go, openSignedIn, operate, page, postToOperator, see, tap } from './phone.ts'

/** Opens the list of spaces, at 08:00 on a day on which they are open. */
async function openSpaces(phoneNumber: string): Promise<Page> {
  const app = await openSignedIn('/pages/account/account', phoneNumber)
  await operate(app, 'Time at the spaces', '08:00 today')
  await go(app, '/pages/package-profile/space/space')
  await see(app, '全部空间')
  return app
}

/** Starts or ends the booking that the user sees. */
async function move(app: Page, answer: 'begin' | 'end'): Promise<void> {
  // Waits for the order's own page, because the list before it shows the same status.
  await app.waitForURL(/orderNo=/)
  const id = new URLSearchParams(app.url().split('?')[1]).get('orderNo')!
  await postToOperator(app, 'spaces', { id, answer })
}

async function chooseHours(app: Page, hours: string): Promise<void> {
  await tap(app, /^时段/)
  await dialog(app).getByRole('listbox', { name: '时长' }).getByText(hours, { exact: true }).click()
  await dialog(app).getByRole('button', { name: '确认' }).click()
}

test('a desk is booked, paid, used and rated', async () => {
  const app = await openSpaces('13800000007')
  await tap(app, '空间类型')
  await tap(app, /^灵活工位/)
  await expect.poll(() => page(app).locator('.space-card').count()).toBe(2)
  await page(app).locator('.space-card', { hasText: '25.00' }).click()
  await see(app, /09:00 - 10:00/)

  // The desk is taken from twelve, so it can be booked for three hours at most.
  await chooseHours(app, '5小时')
  await see(app, /09:00 - 12:00/)
  await see(app, '¥75.00')
  await tap(app, '立即预约')
  await see(app, '确认支付信息')
  await tap(app, '支付')
  await app.getByText('请阅读并同意').waitFor()
  await page(app).getByRole('checkbox').click()
  // Without a number in the response, the app finds the order in the user's list.
  await operate(app, 'Odd answers about orders', 'made, but without a number')
  await page(app).getByRole('button', { name: '支付' }).dblclick()
  await dialog(app).getByText('微信支付').click()
  await app.getByText('requestPayment:ok').click()
  await see(app, '成功预订灵活工位')
  await tap(app, '查看订单')
  await see(app, '已支付')

  await move(app, 'begin')
  await tap(app, '返回')
  // The booked hours are taken now.
  await see(app, /13:00 - 14:00/)
  await tap(app, '返回')
  await see(app, '今日预约(1)')
  await tap(app, '查看通行码')
  await page(app).locator('.code img').waitFor()
  await tap(app, '返回')
  await tap(app, '呼叫礼宾')
  await page(app).getByRole('switch').click()
  await page(app).getByRole('button', { name: '呼叫礼宾' }).dblclick()
  await see(app, '已呼叫礼宾')
  // "Back" skips the form that was sent.
  await app.goBack()

  await tap(app, '全部预约')
  await see(app, /下单$/)
  expect(await page(app).locator('article').count()).toBe(1)
  await tap(app, /下单/)
  await see(app, '使用中')
  await move(app, 'end')
  await tap(app, '返回')
  await tap(app, '评价')
  await tap(app, '提交')
  await app.getByText('请您填写完整后再提交').waitFor()
  await page(app).getByRole('radio', { name: '满意', exact: true }).click()
  await page(app).getByRole('radio', { name: '非常整洁' }).click()
  await tap(app, '提交')
  await see(app, '评价成功')
  await page(app).getByText('返回', { exact: true }).click()
  await tap(app, '查看评价')
  await page(app).getByRole('radio', { name: '非常整洁', checked: true }).waitFor()
})

test('shared spaces belong to the site in their link, also if it only loads at the second attempt', async () => {
  const app = await openSignedIn('/pages/account/account')
  const refusal = { json: { code: '500001', message: '服务繁忙' } }
  await app.route(/lbs\?lbsId=1002/, (route) => route.fulfill(refusal), { times: 1 })
  await go(app, '/pages/package-profile/space/detail/detail?id=space-1&lbsId=1002')
  await tap(app, '重试')
  await button(app, '立即预约').waitFor()

  // Each page shows its own site again after another link.
  const list = '/pages/package-profile/space/space?lbsId='
  await go(app, `${list}1001`)
  await page(app).locator('.space-card').first().waitFor()
  await go(app, `${list}1201`)
  await see(app, '没有符合条件的空间')
  await app.goBack()
  await page(app).locator('.space-card').first().waitFor()
})

test('a desk in another project is rated with the questions of that project', async () => {
  const app = await openSignedIn('/pages/package-profile/space/order/list', '13800000001', '1201')
  await tap(app, '评价')
  await page(app).getByRole('radio', { name: '非常整洁' }).waitFor()
})

test('a time that one user has booked is refused to another one until the booking is cancelled', async () => {
  const [first, second] = [await openSpaces('13800000001'), await openSpaces('13800000007')]
  const chooseLastDay = async (app: Page, space: string) => {
    await page(app).locator('.space-card', { hasText: space }).click()
    await tap(app, /^日期/)
    await dialog(app).getByRole('option').last().click()
    await dialog(app).getByRole('button', { name: '确认' }).click()
    await see(app, /09:00 - 10:00/)
  }
  const startBooking = async (app: Page, space: string) => {
    await chooseLastDay(app, space)
    await tap(app, '立即预约')
    await page(app).getByRole('checkbox').click()
  }
  // The second user has already booked another space for this time, one that costs nothing. The app must not mistake it
  // for the booking that is refused below.
  await startBooking(second, '共享长桌')
  await tap(second, '支付')
  await see(second, '成功预订共享长桌')
  await go(second, '/pages/package-profile/space/space')

  for (const app of [first, second]) await startBooking(app, '25.00')
  await tap(first, '支付')
  await dialog(first).getByText('微信支付').click()
  await first.getByText('requestPayment:ok').click()
  await see(first, '成功预订灵活工位')

  await tap(second, '支付')
  await second.getByText('该时段已被预约').waitFor()
  await tap(second, '返回')
  await see(second, /10:00 - 11:00/)

  await tap(first, '查看订单')
  await tap(first, '取消订单')
  await dialog(first).getByText('确认', { exact: true }).click()
  await see(first, '用户取消')
  await tap(first, '查看详情')
  await dialog(first).getByText('¥25.00').first().waitFor()
  await tap(second, '返回')
  await chooseLastDay(second, '25.00')
})

test('meeting rooms show their half hours, and only free ones are accepted', async () => {
  const app = await openSpaces('13800000001')
  await page(app).locator('.space-card', { hasText: '观澜会议室' }).click()
  // Taken from 10:00 to 11:30.
  await see(app, /09:00 - 10:00/)
  await tap(app, /^时段/)
  await dialog(app).getByRole('listbox', { name: '结束时间' }).getByText('12:00').click()
  await dialog(app).getByRole('button', { name: '确认' }).click()
  await app.getByText('选择的时间段不可预约').waitFor()
  // Doesn't wait until the wheels have stopped.
  await dialog(app).getByRole('listbox', { name: '开始时间' }).getByText('11:30').click()
  await dialog(app).getByRole('listbox', { name: '结束时间' }).getByText('13:30').click()
  await dialog(app).getByRole('button', { name: '确认' }).click()
  await see(app, /11:30 - 13:30/)
  await page(app).getByRole('button', { name: '暂无使用权限', disabled: true }).waitFor()
})

test('a desk can be paid although a link has led the app to another site', async () => {
  const app = await openSpaces('13800000007')
  await page(app).locator('.space-card', { hasText: '25.00' }).click()
  await tap(app, '立即预约')
  await page(app).getByRole('checkbox').click()
  await go(app, '/pages/package-profile/space/space?lbsId=1002')
  await page(app).locator('.space-card').first().waitFor()
  await app.goBack()
  await tap(app, '支付')
  await dialog(app).getByText('微信支付').waitFor()
})
