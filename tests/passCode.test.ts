import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { address, openApp, shown, signIn } from './phone.ts'

const code = `${shown} .pass-picture .code img`

async function newCode(app: Page, before?: string | null): Promise<string | null> {
  const picture = app.locator(code)
  await expect.poll(() => picture.getAttribute('src')).not.toBe(before)
  return picture.getAttribute('src')
}

/** Holds the newest code to a gate, as the operator would. */
async function holdToGate(app: Page, verdict: 'accepted' | 'refused', message = ''): Promise<void> {
  const operator = await (await app.request.get(`${address}/operator`)).text()
  const newest = /name="code" value="([^"]+)"/.exec(operator)?.[1] ?? ''
  const reply = await app.request.post(`${address}/operator/gate`, {
    form: { code: newest, verdict, message },
  })
  expect(reply.ok()).toBe(true)
}

test('the pass code renews itself, opens gates, follows the floor and outlives a lost network', async () => {
  const app = await openApp('/#/pages/tabbar/qrcode/index')
  await signIn(app, '13800000001')
  await app.clock.install()
  const page = app.locator(shown)
  const first = await newCode(app)
  await page.locator('.floor', { hasText: '1号楼-12F' }).waitFor()

  await app.clock.runFor(300_000)
  const second = await newCode(app, first)

  await holdToGate(app, 'accepted', '请走 3 号闸机')
  await page.getByText('请走 3 号闸机').click()
  await holdToGate(app, 'refused')
  await page.getByText('认证失败').waitFor()
  await app.clock.runFor(3000)
  expect(await page.getByText('认证失败').count()).toBe(0)

  await page.getByRole('button', { name: '1号楼-1F' }).click()
  const third = await newCode(app, second)
  await page.locator('.floor', { hasText: '1号楼-1F' }).waitFor()

  await app.evaluate(() => Object.assign(window, { online: fetch, fetch: () => Promise.reject(new Error()) }))
  await app.clock.runFor(300_000)
  await page.getByText('二维码已失效').waitFor()
  await page.getByRole('button', { name: '1号楼-12F' }).click()
  await page.getByText('二维码加载失败').waitFor()
  await app.evaluate(() => Object.assign(window, { fetch: Reflect.get(window, 'online') }))
  await app.clock.runFor(5000)
  await newCode(app, third)
  expect(await page.getByText(/二维码(已失效|加载失败)/).count()).toBe(0)
})

test('a new default floor is shown on return, and only the pass is bright', async () => {
  const app = await openApp('/#/pages/tabbar/qrcode/index')
  const brightness = () => app.evaluate(() => JSON.parse(localStorage.DEVICE_ANSWERS).brightness)
  await app.evaluate(() => (localStorage.DEVICE_ANSWERS = '{"brightness":"0.4"}'))
  await signIn(app, '13800000001')
  await newCode(app)
  expect(await brightness()).toBe('1')

  const page = app.locator(shown)
  await page.getByRole('button', { name: '设置常用' }).click()
  const choice = page.getByRole('button', { name: '设为常用' })
  await choice.waitFor()
  expect(await brightness()).toBe('0.4')
  await choice.click()
  await page.locator('.floor', { hasText: '1号楼-1F' }).waitFor()
  expect(await brightness()).toBe('1')
})

test('who leaves the sign-in page comes to the home tab', async () => {
  const app = await openApp('/#/pages/tabbar/qrcode/index')
  await app.locator(shown).getByPlaceholder('请输入您的手机号码').waitFor()
  await app.locator(`${shown} [aria-label$=Back]`).click()
  await app.waitForFunction(() => location.hash === '#/pages/tabbar/home/home')
})
