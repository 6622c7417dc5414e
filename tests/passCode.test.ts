import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { go, holdToGate, openApp, page, see, shown, signIn, tap } from './phone.ts'

const code = `${shown} .pass-picture .code img`

async function newCode(app: Page, before?: string | null): Promise<string | null> {
  const picture = app.locator(code)
  await expect.poll(() => picture.getAttribute('src')).not.toBe(before)
  return picture.getAttribute('src')
}

test('the pass code renews itself, opens gates, changes with the floor, and is back after a lost network', async () => {
  const app = await openApp('/#/pages/tabbar/qrcode/index')
  await signIn(app, '13800000001')
  await app.clock.install()
  const first = await newCode(app)
  await page(app).locator('.floor', { hasText: '1号楼-12F' }).waitFor()

  await app.clock.runFor(300_000)
  const second = await newCode(app, first)

  await holdToGate(app, 'accepted', '请走 3 号闸机')
  await page(app).getByText('请走 3 号闸机').click()
  await holdToGate(app, 'refused')
  await see(app, '认证失败')
  await app.clock.runFor(3000)
  expect(await page(app).getByText('认证失败').count()).toBe(0)

  await tap(app, '1号楼-1F')
  const third = await newCode(app, second)
  await page(app).locator('.floor', { hasText: '1号楼-1F' }).waitFor()

  await app.evaluate(() => Object.assign(window, { online: fetch, fetch: () => Promise.reject(new Error()) }))
  await app.clock.runFor(300_000)
  await see(app, '二维码已失效')
  await tap(app, '1号楼-12F')
  await see(app, '二维码加载失败')
  await app.evaluate(() => Object.assign(window, { fetch: Reflect.get(window, 'online') }))
  await app.clock.runFor(5000)
  await newCode(app, third)
  expect(
    await page(app)
      .getByText(/二维码(已失效|加载失败)/)
      .count(),
  ).toBe(0)
})

test('a new default floor is shown on return, and only the pass is bright', async () => {
  const app = await openApp('/#/pages/tabbar/qrcode/index')
  const brightness = () => app.evaluate(() => JSON.parse(localStorage.DEVICE_ANSWERS).brightness)
  await app.evaluate(() => (localStorage.DEVICE_ANSWERS = '{"brightness":"0.4"}'))
  await signIn(app, '13800000001')
  await newCode(app)
  await expect.poll(brightness).toBe('1')

  await tap(app, '设置常用')
  const choice = page(app).getByRole('button', { name: '设为常用' })
  await choice.waitFor()
  await expect.poll(brightness).toBe('0.4')
  await choice.click()
  await page(app).locator('.floor', { hasText: '1号楼-1F' }).waitFor()
  await expect.poll(brightness).toBe('1')
})

test.each([
  ['zh', '刷新二维码', '二维码已为最新，请稍后再试', '网络已切换，请注意信息安全'],
  [
    'en',
    'Refresh QR code',
    'The QR code is up to date. Please try again later.',
    'Your network has changed. Please keep your information safe',
  ],
])(
  'large messages leave the pass code free on a small phone (%s)',
  async (language, refresh, ...messages) => {
    const app = await openApp('/#/pages/tabbar/qrcode/index', { viewport: { width: 375, height: 667 } })
    await signIn(app, '13800000001')
    await newCode(app)
    await app.evaluate((name) => (localStorage.CURRENT_LANG = JSON.stringify(name)), language)
    await app.reload()
    await newCode(app)
    await app.addStyleTag({ content: '.toasts * { font-size: 20px !important }' })

    await tap(app, refresh)
    for (const isOnline of [false, true]) {
      await app.evaluate((onLine) => {
        Object.defineProperty(navigator, 'onLine', { value: onLine, configurable: true })
        dispatchEvent(new Event('online'))
      }, isOnline)
    }
    const toasts = app.locator('.toasts > *')
    await expect.poll(() => toasts.allInnerTexts()).toEqual(messages)
    const { y, height } = (await page(app).locator('.pass-picture').boundingBox())!
    expect((await toasts.first().boundingBox())!.y).toBeGreaterThanOrEqual(y + height)
  },
)

test('a user who leaves the sign-in page gets to the home tab, each time that a link has opened the pass code', async () => {
  const app = await openApp()
  for (const wayOut of ['取消登录', / Back$/, '取消登录']) {
    await go(app, '/pages/tabbar/qrcode/index')
    await page(app).getByPlaceholder('请输入您的手机号码').waitFor()
    await tap(app, wayOut)
    await app.waitForFunction(() => location.hash === '#/pages/tabbar/home/home')
  }
})
