import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { address, openApp, page, signIn } from './phone.ts'

/** Switches to a tab of the browser and opens its account page. */
async function accountIn(tab: Page) {
  await tab.bringToFront()
  await page(tab).getByText('我的').click()
  return page(tab)
}

/** Waits longer than usual: the restart follows a sign-in or sign-out in the other tab, which takes many steps. */
const restartOf = (tab: Page) => tab.waitForEvent('load', { timeout: 60_000 })

test('two tabs never belong to two users', async () => {
  const first = await openApp()
  const second = await first.context().newPage()
  await second.goto(`${address}/?brandId=10&lbsId=1002`)
  await page(second).getByText('澜湾公寓').first().waitFor()

  let restart = restartOf(second)
  await (await accountIn(first)).getByText('注册/登录').click()
  await signIn(first, '13800000001')
  await restart
  const inSecond = await accountIn(second)
  await inSecond.getByText('予安').waitFor()
  // The link that opened the tab contained another site. It must not be used again.
  expect(new URL(second.url()).search).toBe('')

  restart = restartOf(first)
  await inSecond.getByText('设置').click()
  await inSecond.getByText('退出登录').click()
  await second.getByRole('button', { name: '确认' }).click()
  await restart

  restart = restartOf(second)
  await (await accountIn(first)).getByText('注册/登录').click()
  await signIn(first, '13800000002')
  await restart
  await (await accountIn(second)).getByText('设置').waitFor()
  expect(await second.getByText('注册/登录').or(second.getByText('予安')).count()).toBe(0)
})
