import { expect, test } from 'vitest'
import { address, openApp, shown, signIn } from './phone.ts'

const DAY = 24 * 3600_000

/** A phone in another time zone, whose clock is also wrong. */
async function openAbroad(path: string, timezoneId: string, ahead: number) {
  const app = await openApp('/', { timezoneId })
  await app.clock.install({ time: Date.now() + ahead })
  await app.goto('about:blank')
  await app.goto(address + path)
  return app
}

test("with a phone abroad that shows yesterday's date, a user invites for today, and the guest gets in", async () => {
  const host = await openAbroad('/#/pages/access/my-access-list/my-access-list', 'America/Los_Angeles', -DAY)
  await signIn(host, '13800000001')
  const page = host.locator(shown)
  await page.getByText('去添加访客邀请').click()
  await page.getByLabel('姓名').fill('白若溪')
  await page.getByRole('button', { name: '性别' }).click()
  await host.getByRole('dialog').getByText('女士', { exact: true }).click()
  await host.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await page.getByLabel('手机号码').fill('13900000021')
  await page.getByRole('button', { name: '提交申请' }).click()
  await page.getByText('邀请成功').waitFor()

  await host.goBack()
  const today = page.locator('article:has(~ h2)')
  await today.filter({ hasText: '白若溪' }).getByText('查看详情').click()
  await page.getByText('微信分享').click()
  const link = await host.getByRole('link', { name: 'Open it' }).getAttribute('href')

  const guest = await openAbroad(`/${link}`, 'Pacific/Auckland', DAY)
  await guest.locator(`${shown} .pass-picture .code img[src*=svg]`).waitFor()
  expect(await guest.getByText(/未到约定时间|二维码已失效/).count()).toBe(0)
})
