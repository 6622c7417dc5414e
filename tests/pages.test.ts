import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { PAGES } from '../src/app/pages.ts'
import { address, back, frames, go, openApp, openSignedIn, page, see } from './phone.ts'

const shownAddress = (app: Page) => app.evaluate(() => location.hash.slice(1))

/** Without a format it has nothing to play and goes home at once. */
const LOADING_ANIMATION = 'pages/tabbar/general/loading-animation'

/** A page that is just leading on may take the first try for itself. */
async function leaveForAccount(app: Page): Promise<void> {
  for (let tries = 0; tries < 5; tries += 1) {
    await go(app, `/pages/account/account?${Date.now()}`)
    const settings = page(app).getByText('设置')
    if (
      await settings.waitFor({ timeout: 4000 }).then(
        () => true,
        () => false,
      )
    )
      return
  }
  throw new Error(`No way from ${await shownAddress(app)}`)
}

test('every address opens and leads back', async () => {
  const app = await openSignedIn('/pages/account/account')
  for (const { address: path, ...options } of Object.values(PAGES)) {
    if ('tab' in options || path.startsWith('pages/login/')) continue
    await go(app, `/${path}${path === LOADING_ANIMATION ? '?formate=OFFICE' : ''}`)
    // Some have nothing to show without their fields, and lead on to where these come from.
    await app.waitForFunction(() => document.querySelector('.page-frame:not([inert]) .scroller *'))
    await leaveForAccount(app)
  }
}, 300_000)

test('a deep link stands alone and leads to the home tab', async () => {
  const app = await openApp('/#/pages/access/visitor/visitor?id=7&name=a%20b')
  await page(app).waitFor()
  expect(await shownAddress(app)).toBe('/pages/access/visitor/visitor?id=7&name=a%20b')
  await back(app)
  await app.getByText('首页').waitFor()
  expect(await shownAddress(app)).toBe('/pages/tabbar/home/home')
})

test('after a reload the page is alone, and back opens what was below it anew', async () => {
  const app = await openApp()
  await app.getByText('我的').click()
  await app.getByText('设置').click()
  await app.getByText('语言切换').click()
  await app.getByText('English').waitFor()
  expect(await frames(app)).toBe(4)

  await app.reload()
  await app.getByText('English').waitFor()
  expect(await frames(app)).toBe(1)

  await app.goBack()
  await see(app, 'Version')
  expect(await frames(app)).toBe(1)

  await app.goForward()
  await see(app, 'English')
  expect(await frames(app)).toBe(2)
})

test('an address without a page opens the home tab', async () => {
  const app = await openApp('/#/pages/nowhere')
  await app.getByText('首页').waitFor()
  await app.goto(`${address}/#/pages/nowhere/either`)
  await app.waitForFunction(() => location.hash === '#/pages/tabbar/home/home')
})

test('the language changes at once and is still there after a restart', async () => {
  const app = await openApp('/#/pages/account/account')
  await app.getByText('设置').click()
  await app.getByText('语言切换').click()
  await app.getByText('English').click()
  await see(app, 'Language')
  await app.goBack()
  await app.goBack()
  await see(app, 'Mine')
  await app.goto(`${address}/?restarted`)
  await app.getByText('Home', { exact: true }).waitFor()
})
