import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import {
  button,
  dialog,
  go,
  holdBack,
  openSignedIn,
  operate,
  page,
  postToOperator,
  question,
  see,
  takeFromAlbum,
  tap,
} from './phone.ts'

const PHOTO = 'src/static/img/repair/video-play.png'
const VIDEO = 'gateway/samples/tap.mp4'

/** Opens the repairs as 138 0000 0001, at the apartment house where this user has two homes. */
const openRepairs = () => openSignedIn('/pages/package-repair/index/index', '13800000001', '1002')

/** Follows a link to the spaces of the tower, while the repairs stay open below. */
async function goToTower(app: Page): Promise<void> {
  await go(app, '/pages/package-profile/space/space?lbsId=1001')
  await see(app, '灵活工位')
}

async function add(app: Page, what: string, files: string[]): Promise<void> {
  await tap(app, what)
  await takeFromAlbum(app, ...files)
}

test('an order is cancelled from the list, with a link to another site during the question', async () => {
  const app = await openRepairs()
  await tap(app, '查看全部报修订单')
  const order = page(app).locator('article', { hasText: '阳台门锁松动' })
  await order.getByText('取消订单').click()
  await question(app).waitFor()
  await goToTower(app)
  expect(await question(app).count()).toBe(0)
  await app.goBack()
  await question(app).getByRole('button', { name: '确认' }).click()
  await app.getByText('取消成功').waitFor()
  // The list now shows waiting orders. There are none, which is only known after the last page.
  await see(app, '暂无报修预约')
  await page(app).getByRole('tab', { name: '全部' }).click()
  await order.getByText('已失效').waitFor()
})

test('prices are read', async () => {
  const app = await openRepairs()
  await tap(app, '发起报修')
  await tap(app, '参考报价')
  await tap(app, '水路')
  await tap(app, '更换水龙头')
  await see(app, '¥ 60.00')
})

test('an order that can no longer be cancelled shows that on its page, and then in the list, too', async () => {
  const app = await openRepairs()
  await tap(app, '发起报修')
  await page(app).getByPlaceholder('请详尽填写报修内容').fill('洗手池裂了')
  await tap(app, '下一步')
  await page(app).getByPlaceholder('请输入联系电话').fill('13800000001')
  await tap(app, '立即预约')
  await see(app, '物业报修申请已提交成功')
  await go(app, '/pages/package-repair/list/list')
  const order = page(app).locator('article', { hasText: '洗手池裂了' })
  await order.click()
  await see(app, '报修订单详情')
  await button(app, '取消订单').waitFor()
  await operate(app, 'New repairs', 'are dispatched')
  await tap(app, '取消订单')
  await question(app).getByRole('button', { name: '确认' }).click()
  await see(app, '处理中')
  await page(app).getByText('取消订单').waitFor({ state: 'detached' })
  await app.goBack()
  await order.getByText('处理中').waitFor()
  expect(await order.getByText('取消订单').count()).toBe(0)
})

test("a review never replaces the one that the user has sent from another phone, and what they wrote isn't lost", async () => {
  const phones = [await openRepairs(), await openRepairs()] as const
  for (const [index, app] of phones.entries()) {
    await tap(app, '查看全部报修订单')
    await page(app).locator('article', { hasText: '浴室灯不亮' }).getByText('去评价').click()
    await page(app)
      .getByRole('textbox')
      .fill(`来自第${index + 1}部手机`)
  }
  const [app, other] = phones
  await tap(other, '提交')
  await see(other, '评价成功')
  await tap(app, '提交')
  await question(app).getByRole('button', { name: '留在此页' }).click()
  expect(await page(app).getByRole('textbox').inputValue()).toBe('来自第1部手机')
  await tap(app, '提交')
  await question(app).getByRole('button', { name: '查看评价' }).click()
  await see(app, '来自第2部手机')
})

test('after a link to another site, the user is back at their own immediately, also at the next start', async () => {
  const app = await openRepairs()
  await see(app, '厨房水龙头滴水')
  await goToTower(app)
  await holdBack(app, /\/lbs\?/)
  await app.goBack()
  await tap(app, '发起报修')
  await see(app, '澜湾公寓')
  expect(await app.evaluate('localStorage.DEFAULT_LBS_ID')).toBe('"1002"')
})

test('after a reload at another site, the page below is still at its own', async () => {
  const app = await openRepairs()
  await see(app, '厨房水龙头滴水')
  await goToTower(app)
  await app.reload()
  await see(app, '灵活工位')
  await app.goBack()
  await see(app, '厨房水龙头滴水')
})

test('a repair is ordered, followed to the bill, paid at its new price, rated and invoiced', async () => {
  const app = await openRepairs()
  await tap(app, '发起报修')
  await tap(app, '公寓/小区')
  await dialog(app).getByText('澜湾-澜湾公寓二座-0502').click()
  await dialog(app).getByText('确认').click()
  await see(app, '澜湾公寓二座')
  await page(app).getByPlaceholder('请详尽填写报修内容').fill('水槽下面在滴水')
  await add(app, '添加照片', [PHOTO, PHOTO])
  await add(app, '添加视频', [VIDEO])
  await expect.poll(() => page(app).locator('.media-tiles .picture').count()).toBe(3)
  await tap(app, '下一步')

  await page(app).getByPlaceholder('请输入联系电话').fill(' +86 138 0000 ０００１')
  await page(app).getByRole('radiogroup', { name: '选择日期' }).getByRole('radio').last().click()
  await page(app).getByRole('radio', { name: '14:00-16:00' }).click()
  const sent = app.waitForRequest(
    (request) => /repair-orders$/.test(request.url()) && request.method() === 'POST',
  )
  await page(app).getByRole('button', { name: '立即预约' }).dblclick()
  expect((await sent).postDataJSON()).toMatchObject({ phoneNumber: '13800000001' })
  await see(app, '物业报修申请已提交成功')
  await tap(app, '返回')
  await see(app, /14:00-16:00/)
  // There is one order, for the chosen home.
  const orders = page(app).locator('article', { hasText: '水槽下面在滴水' })
  expect(await orders.allInnerTexts()).toEqual([expect.stringContaining('0502')])

  await operate(app, 'New repairs', 'are done and to be paid')
  await page(app).getByText('水槽下面在滴水').first().click()
  await see(app, '￥120')
  expect(await page(app).locator('.media-tiles .picture').count()).toBe(3)
  const [, id = ''] = /id=(\d+)/.exec(app.url()) ?? []
  await postToOperator(app, 'repairs', { id, answer: 'dearer' })
  await tap(app, '去支付')
  await dialog(app).getByText('微信支付').click()
  await question(app).getByText('¥170.00').waitFor()
  await question(app).getByRole('button', { name: '去支付' }).click()
  await app.getByText('requestPayment:ok').click()
  await see(app, '支付成功')
  await tap(app, '返回')

  await tap(app, '去评价')
  await page(app).getByRole('radio', { name: '4' }).click()
  await tap(app, '提交')
  await see(app, '评价成功')
  await tap(app, '返回')

  await page(app).getByText('水槽下面在滴水').first().click()
  await tap(app, '去开票')
  await page(app).getByPlaceholder('填写需要开具发票的名称').fill('林予安')
  await page(app).getByPlaceholder('用于收取电子发票').fill('yuan.lin@sailfar.example')
  await tap(app, '提交')
  await see(app, '发票号码')
})

test('failures are shown, and nothing is lost or sent', async () => {
  const app = await openRepairs()
  // Waits until the site and the orders are loaded: before that, the page would show the failure instead of a message.
  await app.waitForFunction(() => localStorage.DEFAULT_LBS)
  await see(app, '温馨提示')
  await operate(app, 'Answers of all services', 'the page of a Wi-Fi')
  await tap(app, '发起报修')
  await app.getByRole('status').getByText('当前网络不佳').waitFor()
  await operate(app, 'Answers of all services', 'normal')
  await tap(app, '发起报修')

  await page(app).getByPlaceholder('请详尽填写报修内容').fill('灯不亮')
  await operate(app, 'Answers of all services', 'the page of a Wi-Fi')
  await add(app, '添加照片', [PHOTO])
  await app.getByRole('status').getByText('当前网络不佳').waitFor()
  await operate(app, 'Answers of all services', 'normal')
  expect(await page(app).locator('.media-tiles .picture').count()).toBe(0)
  await tap(app, '下一步')

  // A reload clears the input of the page before.
  await see(app, '立即预约')
  await app.reload()
  await page(app).getByPlaceholder('请详尽填写报修内容').fill('灯不亮')
  await tap(app, '下一步')
  await page(app).getByPlaceholder('请输入联系电话').fill('13800000001')
  await tap(app, '立即预约')
  await see(app, '物业报修申请已提交成功')
  // "Back" doesn't return to the form of a booked repair.
  await app.goBack()
  await see(app, '我的报修订单')
})
