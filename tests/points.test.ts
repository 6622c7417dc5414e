import { fileURLToPath } from 'node:url'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import {
  back,
  chooseFiles,
  dialog,
  go,
  leaveForAMoment,
  openApp,
  openSignedIn,
  operate,
  page,
  see,
  shown,
} from './phone.ts'

const picture = fileURLToPath(new URL('../src/pages/points/static/upload-record-none.png', import.meta.url))
const onPage = (app: Page, text: string) => page(app).getByText(text, { exact: true })

async function scan(app: Page, text: string): Promise<void> {
  await onPage(app, '立即扫码').click()
  await app.getByLabel('Text of the code').fill(text)
  await app.getByText('Answer with this text').click()
}

test('a member scans a receipt, which counts once, and finds the points in the history', async () => {
  const app = await openSignedIn('/pages/points/self-service-points')
  await onPage(app, '3639').waitFor()
  await scan(app, 'https://receipts.velmora.example/sale?shop=L201')
  await app.getByText('二维码类型错误').waitFor()

  const receipt = 'https://receipts.velmora.example/sale?shop=L201&saleId=LW-20270101-0088'
  await scan(app, receipt)
  await app.getByText('恭喜获得积分88分').waitFor()
  await onPage(app, '3727').waitFor()
  await scan(app, receipt)
  await app.getByText('该小票已积分').waitFor()

  await onPage(app, '积分明细').click()
  await onPage(app, '3727').waitFor()
  await onPage(app, '+88').waitFor()
  await onPage(app, '已支出').click()
  await onPage(app, '-500').waitFor()
  expect(await onPage(app, '+88').count()).toBe(0)
})

test('the history shows what was earned and claimed on another phone', async () => {
  const app = await openSignedIn('/pages/points/points-detail')
  await see(app, '微信支付积分')
  const other = await openSignedIn('/pages/points/self-service-points')
  await scan(other, 'https://receipts.velmora.example/sale?shop=L201&saleId=LW-20270101-0315')
  await operate(app, 'Points for payments with WeChat and Alipay', 'wait to be claimed')
  await leaveForAMoment(app)
  await onPage(app, '+315').waitFor()
  await dialog(app).getByText('您有消费积分未领取').waitFor()
  await operate(app, 'Points for payments with WeChat and Alipay', 'are authorised')
  await leaveForAMoment(app)
  await dialog(app).waitFor({ state: 'detached' })
})

test("a photo of a receipt waits for its review, and one that couldn't be sent is kept", async () => {
  const app = await openSignedIn('/pages/points/self-service-points')
  await onPage(app, '立即拍照').click()
  await chooseFiles(app, () => app.getByText('相册').click(), picture)

  await operate(app, 'Object store', 'refuses files')
  await app.getByText('确认上传').click()
  await app.getByText('出错了，请稍后重试').waitFor()
  await operate(app, 'Object store', 'accepts files')
  await app.getByText('确认上传').click()
  await onPage(app, '上传记录').waitFor()
  const waiting = app.locator(`${shown} article`)
  await waiting.getByText('待审核').waitFor()

  await operate(app, 'Photos of receipts', 'are approved')
  await leaveForAMoment(app)
  await see(app, '当前暂无待审核积分')
  await onPage(app, '已审核').click()
  await waiting.getByText('积分数额：66').waitFor()
})

test('each return from WeChat asks for the authorisation once', async () => {
  const handOff = '/pages/points/self-service-points?toWxPoints=true&lbsId=1001&navigate_time=7'
  const app = await openSignedIn(handOff)
  await app.getByText('即将跳转到微信并打开').waitFor()
  await app.getByText('取消', { exact: true }).click()
  await go(app, '/pages/account/setup')
  await go(app, handOff)
  // Nothing covers the page, so the user can continue immediately.
  await scan(app, 'https://receipts.velmora.example/sale?shop=L201')
  await app.getByText('二维码类型错误').waitFor()
  expect(await app.getByText('即将跳转到微信并打开').count()).toBe(0)
})

test("a user who doesn't sign in for their points returns to the page before", async () => {
  const app = await openApp('/#/pages/account/setup')
  await see(app, 'Version')
  await go(app, '/pages/points/self-service-points')
  await onPage(app, '取消登录').waitFor()
  await back(app)
  await see(app, 'Version')
})

test('a member reserves a stroller and pays its deposit', async () => {
  const app = await openSignedIn('/pages/membershipBenefits/index')
  await onPage(app, '贵宾休息室').click()
  await onPage(app, '立即预约').click()
  await app.getByText('抱歉，您不具备该权益的预约权限').waitFor()
  await app.getByText('确认', { exact: true }).click()

  await onPage(app, '婴儿推车').first().click()
  await see(app, '押金 200 元')
  await onPage(app, '立即预约').click()
  const site = app.frameLocator(`${shown} iframe`)
  await site.getByText('Reserve: Stroller').click()
  await site.getByText('去支付').waitFor()
  await back(app)

  await page(app).getByRole('timer').waitFor()
  await onPage(app, '去支付押金').click()
  await dialog(app).waitFor()
  // The reservation expires while the user chooses how to pay. The sheet closes, and stays closed when there is
  // something to pay again.
  const item = /\/order\/item\//
  await app.route(item, async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replace('PAYING', 'TIMEOUT') })
  })
  await leaveForAMoment(app)
  await onPage(app, '立即预约').waitFor()
  await dialog(app).waitFor({ state: 'detached' })
  await app.unroute(item)
  await leaveForAMoment(app)

  await onPage(app, '去支付押金').click()
  await app.getByText('微信支付', { exact: true }).click()
  await app.getByText('requestPayment:ok').click()
  await site.getByText('newOrderResult').first().waitFor()
  await back(app)
  await onPage(app, '我的预约').waitFor()
  await onPage(app, '去支付押金').waitFor({ state: 'detached' })
})
