import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import {
  button,
  dialog,
  endSessions,
  openSignedIn,
  operate,
  operatorPage,
  page,
  postToOperator,
  question,
  restartAt,
  see,
  signIn,
  takeFromAlbum,
  tap,
} from './phone.ts'

const PHOTO = 'src/static/img/repair/video-play.png'
const CARDS = '/pages/package-parking/service'

const visit = (path: string, phoneNumber: string, site = '1001') => openSignedIn(path, phoneNumber, site)
const accept = (app: Page) => dialog(app).getByRole('button', { name: '确认' }).click()

async function addPhotos(app: Page, field: number, count: number): Promise<void> {
  await page(app).getByRole('button', { name: '添加照片' }).nth(field).click()
  await takeFromAlbum(app, ...Array<string>(count).fill(PHOTO))
}

async function typePlate(app: Page, plate: string): Promise<void> {
  await tap(app, /^车牌号/)
  const type = async (keys: string) => {
    for (const key of keys) await page(app).getByRole('button', { name: key, exact: true }).tap()
  }
  await type('浙A')
  // The finger stays at the same place while the layout changes.
  const { x, y } = (await button(app, '删除').boundingBox())!
  for (let taps = 0; taps < 3; taps += 1) await app.touchscreen.tap(x + 5, y + 5)
  await type(plate)
  await tap(app, '确认')
  await see(app, `${plate.slice(0, 2)}·${plate.slice(2)}`)
}

test('a card is applied for with photos, approved by the authorizer and confirmed by the property', async () => {
  const app = await visit(CARDS, '13800000008')
  await tap(app, '申请更多月泊卡')
  await tap(app, /^开始时间/)
  await accept(app)
  await typePlate(app, '沪A77777')
  await page(app).getByPlaceholder('请输入品牌型号').fill('蔚来 ET5')
  await page(app).getByPlaceholder('请输入颜色').fill('蓝色')
  await page(app).getByPlaceholder('请输入申请人信息').fill('叶小舟')
  await page(app).getByPlaceholder('请输入申请人电话').fill('13900000031')

  await operate(app, 'Object store', 'refuses files')
  await addPhotos(app, 0, 1)
  await app.getByText('图片上传失败，请重新上传').waitFor()
  await tap(app, '提交')
  await page(app).getByRole('alert').getByText('请上传行驶证照片').waitFor()

  await operate(app, 'Object store', 'accepts files')
  await addPhotos(app, 0, 1)
  await page(app).locator('.media-tiles img[src^=blob]').waitFor()
  await addPhotos(app, 0, 2)
  await page(app).locator('.media-tiles img[src^=blob]').nth(2).waitFor()
  await tap(app, '提交')
  await see(app, '您的信息已提交，请耐心等待')

  const authorizer = await visit('/pages/package-parking/management', '13800000010', '1002')
  await tap(authorizer, /沪A·77777/)
  await see(authorizer, '等待授权人审核')
  expect(await page(authorizer).locator('.media-tiles img').count()).toBeGreaterThanOrEqual(3)
  for (const field of [/^月泊类型/, /^支付方式/]) {
    await tap(authorizer, field)
    await accept(authorizer)
  }
  await tap(authorizer, /^通过$/)
  await question(authorizer).getByRole('button', { name: '确认' }).click()
  await see(authorizer, '申请已确认，请前往物业前台缴费。')
  await tap(authorizer, '行驶证照片')
  await question(authorizer).getByText('不做额外保存').waitFor()
  await question(authorizer).getByText('我知道了').click()
  await tap(authorizer, '返回')
  await page(authorizer).getByText('沪A·77777').waitFor({ state: 'detached' })

  const [, id = ''] =
    /name="id" value="(\d+)" \/>\s*<strong>叶小舟 沪A77777/.exec(await operatorPage(app)) ?? []
  await postToOperator(app, 'cards', { id, answer: 'confirm' })
  await tap(app, '返回')
  await see(app, '沪A·77777')
})

test('a card is renewed in every kind of project', async () => {
  const app = await visit(CARDS, '13800000008')
  for (const [site, isProposed] of [
    // The first project leaves the period to the user, the second ends cards with the month, the third renews by month.
    ['1001', false],
    ['1881', true],
    ['1921', true],
  ] as const) {
    await restartAt(app, site, CARDS)
    await tap(app, '续租')
    await see(app, '续租信息')
    if (!isProposed) {
      await tap(app, /^结束时间/)
      await app.getByText('请选择开始时间').last().waitFor()
      await tap(app, /^开始时间/)
      await accept(app)
    }
    await tap(app, /^结束时间 \d{4}-\d\d-\d\d/)
    await accept(app)
    await tap(app, '提交')
    await see(app, '您的信息已提交，请耐心等待')
  }

  // The authorizer starts with the types that the card had, and approves a refund in the same way.
  const authorizer = await visit('/pages/package-parking/management', '13800000010')
  for (const application of [/续租/, /沪D·81M35/]) {
    await tap(authorizer, application)
    await tap(authorizer, /^通过$/)
    await question(authorizer).getByRole('button', { name: '确认' }).click()
    await see(authorizer, '待确认')
    await tap(authorizer, '返回')
  }
})

test('a card of a home without a tenant is renewed while the app is at a site of another project', async () => {
  const app = await visit(CARDS, '13800000011', '1501')
  await tap(app, '续租')
  await see(app, '续租信息')
  const renewal = await app.evaluate(() => location.hash.slice(1))
  // For its own cards, this site's project would propose a period.
  await restartAt(app, '1921', renewal)
  await see(app, '请选择开始时间')
  await tap(app, /^开始时间/)
  await accept(app)
  await tap(app, '提交')
  await see(app, '您的信息已提交，请耐心等待')
  await restartAt(app, '1501', CARDS)
  await page(app).getByRole('button', { name: '变更', disabled: true }).waitFor()
})

test('a card is paid on the parking site, and "back" then skips that site', async () => {
  const app = await visit('/pages/package-order/orders', '13800000008')
  await tap(app, '支付')
  const site = page(app).frameLocator('iframe')
  await site.getByText('去支付').click()
  await dialog(app).getByText('微信支付').click()
  await app.getByText('requestPayment:ok').click()
  await site.getByText('secondPage').waitFor()
  await app.goBack()
  await see(app, '申请中')
  await button(app, '支付').waitFor({ state: 'detached' })
})

test('the next user who signs in sees no cards of the last one', async () => {
  const app = await visit(CARDS, '13800000008')
  await see(app, '有效期')
  await tap(app, '我的订单')
  await see(app, '申请中')
  await endSessions(app)
  await tap(app, '返回')
  await see(app, '登录/注册')
  await operate(app, 'Renewal of tokens', 'allowed')
  await operate(app, 'Access tokens', 'valid')
  await signIn(app, '13800000002')
  await see(app, '当前暂无月泊卡')
})

test('a card is changed to another car, but not to one that has a card', async () => {
  const app = await visit(CARDS, '13800000001')
  await tap(app, '变更')
  await see(app, '沪A·12345')
  await addPhotos(app, 0, 1)
  await page(app).locator('.media-tiles img[src^=blob]').waitFor()
  await typePlate(app, '沪F30A61')
  await tap(app, '提交')
  await app.getByText('请勿重复申请').waitFor()
  await dialog(app).getByRole('button', { name: '我知道了' }).click()
  // This region's key is where the letters have the key that leads back to the regions.
  await typePlate(app, '新A88888')
  await tap(app, '提交')
  await see(app, '您的信息已提交，请耐心等待')
  await tap(app, '返回')
  await page(app).getByRole('button', { name: '变更', disabled: true }).waitFor()
})

/** Types like the keyboard of a phone, which first shows a draft in the field and then replaces it. */
async function typeAsPhone(app: Page, draft: string, text: string): Promise<void> {
  const phone = await app.context().newCDPSession(app)
  for (let end = 1; end <= draft.length; end += 1) {
    await phone.send('Input.imeSetComposition', {
      text: draft.slice(0, end),
      selectionStart: end,
      selectionEnd: end,
    })
  }
  await phone.send('Input.insertText', { text })
}

test('a vehicle is added and removed', async () => {
  const app = await visit('/pages/package-profile/vehicle/vehicles', '13800000002')
  await tap(app, '添加车牌')
  await page(app).getByRole('radio', { name: '新能源' }).click()
  await typeAsPhone(app, 'hu', '沪')
  await typeAsPhone(app, 'ad1234', 'ad1234')
  await tap(app, '确认添加')
  await app.getByText('请输入完整的车牌号').waitFor()
  await page(app).getByLabel('请输入车牌号').fill('沪ad12345')
  await tap(app, '确认添加')
  await see(app, 'D12345')
  await tap(app, /沪A·D12345/)
  await question(app).getByRole('button', { name: '确认' }).click()
  await dialog(app).getByText('删除成功').waitFor()
  await see(app, '车牌号绑定')
  // The focused button has disappeared with its plate, so the focus moves to the title.
  await dialog(app).getByRole('button').click()
  await page(app).locator('h1:focus').waitFor()
})
