import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { address, openApp, shown, signIn } from './phone.ts'

const code = `${shown} .pass-picture .code img[src*=svg]`

const codeOn = (app: Page) => app.locator(code).getAttribute('src')

async function operatorPage(app: Page): Promise<string> {
  return (await app.request.get(`${address}/operator`)).text()
}

/** What the operator's page has a button for: its form's address and the field that names the thing. */
async function operate(app: Page, path: string, field: string, form: Record<string, string>): Promise<void> {
  const id = new RegExp(`/operator/${path}"[^]*?name="${field}" value="([^"]+)"`).exec(
    await operatorPage(app),
  )?.[1]
  const reply = await app.request.post(`${address}/operator/${path}`, {
    form: { [field]: id ?? '', ...form },
  })
  expect(reply.ok()).toBe(true)
}

const decide = (app: Page, answer: string) => operate(app, 'visits', 'id', { answer })
const holdToGate = (app: Page, verdict: string) => operate(app, 'gate', 'code', { verdict })

/** Opens the sheet of a row and takes an entry, or what its wheels stand at. */
async function pick(app: Page, row: string, entry?: string): Promise<void> {
  await app.locator(shown).getByRole('button', { name: row }).click()
  const sheet = app.getByRole('dialog')
  if (entry) await sheet.getByText(entry, { exact: true }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await sheet.waitFor({ state: 'detached' })
}

test('two visitors are invited: one passes the gate with the card that he got, the other is cancelled', async () => {
  const host = await openApp('/#/pages/access/my-access-list/my-access-list')
  await signIn(host, '13800000001')
  const page = host.locator(shown)
  await page.getByText('去添加访客邀请').click()
  await page.getByRole('button', { name: '提交申请' }).click()
  await page.getByRole('alert').getByText('请输入您的姓名').waitFor()
  await page.getByLabel('姓名').fill('白若溪')
  await pick(host, '性别', '女士')
  await page.getByLabel('手机号码').fill('139 0000 0021')
  await page.getByRole('button', { name: '提交申请' }).click()
  await page.getByText('邀请成功').waitFor()
  // The way back leads past the form, which is done.
  await host.goBack()

  const card = page.getByRole('article').filter({ hasText: '白若溪' }).first()
  await card.getByText('查看详情').click()
  await page.getByText('微信分享').click()
  const link = await host.getByRole('link', { name: 'Open it' }).getAttribute('href')
  await host.getByRole('button', { name: 'share:ok' }).click()

  const visitor = await openApp(`/${link}`, { storageState: undefined })
  await visitor.locator(code).waitFor()
  await visitor.clock.install()
  const first = await codeOn(visitor)
  await visitor.clock.runFor(45_000)
  await expect.poll(() => codeOn(visitor)).not.toBe(first)
  await holdToGate(visitor, 'accepted')
  await visitor.locator(shown).getByText('验证成功').waitFor()

  // The other one is invited like the first, and then isn't to come.
  await host.goBack()
  await card.getByText('再次邀请').click()
  await page.getByLabel('姓名').fill('宋闻笛')
  await page.getByLabel('手机号码').fill('13900000022')
  await page.getByRole('button', { name: '提交申请' }).click()
  await page.getByText('返回邀请列表').click()
  await page.getByRole('article').filter({ hasText: '宋闻笛' }).first().getByText('查看详情').click()
  await page.getByRole('button', { name: '取消' }).click()
  await host.getByRole('button', { name: '确认取消' }).click()
  await page.getByText('已取消').waitFor()
  expect(await page.getByText('微信分享').count()).toBe(0)
})

/** Registers a visitor at the building that takes him; his phone then waits for the company. */
async function register(name: string, phoneNumber: string): Promise<Page> {
  const app = await openApp('/#/pages/access/temporary-visitor/temporary-visitor-msg', {
    storageState: undefined,
  })
  const page = app.locator(shown)
  await page.getByLabel('姓名').fill(name)
  await page.getByLabel('证件号码').fill('110101199003074258')
  await page.getByLabel('手机号码').fill(phoneNumber)
  await page.getByRole('button', { name: '获取验证码' }).click()
  await page.getByText(/\d+s /).waitFor()
  const sms = new RegExp(`${phoneNumber}\\s+(\\d{4})`).exec(await operatorPage(app))?.[1]
  await page.getByPlaceholder('请输入验证码').fill(sms ?? '')
  await page.getByRole('button', { name: '拜访公司' }).click()
  await page.getByRole('searchbox').fill('3F')
  await page.getByRole('button', { name: '拾贝教育' }).click()
  await page.getByRole('button', { name: '提交' }).click()
  await page.getByText('您的信息已提交，请耐心等待').waitFor()
  return app
}

test('who comes unannounced is let in as soon as the company agrees', async () => {
  const app = await register('程见微', '13900000031')
  const page = app.locator(shown)
  await decide(app, 'PASS')
  await app.locator(code).waitFor()
  await page.getByText('(使用次数0/4次)').waitFor()
  await holdToGate(app, 'accepted')
  await page.getByText('认证成功').waitFor()
  await page.getByText('(使用次数1/4次)').waitFor()
})

test('a visit that is approved while the phone is put away has its code when it is taken out', async () => {
  const app = await register('陆行舟', '13900000032')
  const put = (isAway: boolean) =>
    app.evaluate((hidden) => {
      Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, isAway)
  await put(true)
  await decide(app, 'PASS')
  await put(false)
  await app.locator(code).waitFor()
})

test("who has a company's code applies for a visit", async () => {
  const app = await openApp('/#/pages/access/visitor-apply/visitor-apply?invitationCode=t-501')
  const page = app.locator(shown)
  await pick(app, '日期', `${new Date().getFullYear() + 1}年`)
  await pick(app, '时间')
  await page.getByLabel('姓名').fill('何书桓')
  await page.getByLabel('手机号码').fill('13900000041')
  await pick(app, '性别', '女')
  await page.getByRole('button', { name: '提交' }).click()
  await app.getByText('提交成功').waitFor()
  expect(await page.getByLabel('姓名').inputValue()).toBe('')
  expect(await operatorPage(app)).toContain('何书桓 → 远帆科技')
})
