import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { PAGES } from '../src/app/routing/pages.ts'
import { address, arrives, back, frames, go, openApp, openSignedIn, page, see, tap } from './phone.ts'

const shownAddress = (app: Page) => app.evaluate(() => location.hash.slice(1))

/** Without a format, this page has no animation and opens the home tab immediately. */
const LOADING_ANIMATION = 'pages/tabbar/general/loading-animation'

test('every address opens a page, and "back" works', async () => {
  const app = await openSignedIn('/pages/account/account')
  for (const { address: path, ...options } of Object.values(PAGES)) {
    if ('tab' in options || path.startsWith('pages/login/')) continue
    await go(app, `/${path}${path === LOADING_ANIMATION ? '?formate=OFFICE' : ''}`)
    // Some pages show nothing without their fields, and open the page where these come from.
    await app.waitForFunction(() => document.querySelector('.page-frame:not([inert]) .scroller *'))
    await go(app, `/pages/account/account?${Date.now()}`)
    await see(app, '设置')
  }
}, 300_000)

test('a page opened by a link has no pages below and leads to the home tab', async () => {
  const app = await openApp('/#/pages/access/visitor/visitor?id=7&name=a%20b')
  await page(app).waitFor()
  expect(await shownAddress(app)).toBe('/pages/access/visitor/visitor?id=7&name=a%20b')
  await back(app)
  await app.getByText('首页').waitFor()
  expect(await shownAddress(app)).toBe('/pages/tabbar/home/home')
})

test('after a reload, "back" opens the earlier page again', async () => {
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

test('if two links are followed while the browser is going back, the last one opens', async () => {
  const app = await openApp()
  await app.getByText('我的').click()
  await app.getByText('设置').click()
  await app.getByText('语言切换').click()
  await see(app, 'English')
  await app.evaluate(() => {
    const { traverseTo } = Navigation.prototype
    Navigation.prototype.traverseTo = function (key) {
      const travel = traverseTo.call(this, key)
      for (const page of ['account/developing', 'package-profile/statement/statement'])
        location.hash = `/pages/${page}`
      return travel
    }
  })
  await back(app)
  await arrives(app, '/pages/package-profile/statement')
  expect(await frames(app)).toBe(4)
  await app.goBack()
  await see(app, 'Version')
  expect(await frames(app)).toBe(3)
})

test("a page that opens while a busy phone's browser is still going back stays open", async () => {
  const app = await openApp('/#/pages/account/setup')
  await tap(app, '语言切换')
  await see(app, 'English')
  await app.evaluate(() => {
    const { traverseTo } = Navigation.prototype
    Navigation.prototype.traverseTo = function (key) {
      const late = new Promise((resolve) => setTimeout(resolve, 1500)).then(() => traverseTo.call(this, key))
      return { committed: late.then((it) => it.committed!), finished: late.then((it) => it.finished!) }
    }
  })
  const hasGoneBack = app.evaluate(() => new Promise((resolve) => (onpopstate = () => resolve(true))))
  await back(app)
  await see(app, 'Version')
  await tap(app, '语言切换')
  await hasGoneBack
  await see(app, 'English')
  await app.goBack()
  await see(app, 'Version')
})

test('an address without a page opens the home tab', async () => {
  const app = await openApp('/#/pages/nowhere')
  await app.getByText('首页').waitFor()
  await app.goto(`${address}/#/pages/nowhere/either`)
  await app.waitForFunction(() => location.hash === '#/pages/tabbar/home/home')
})

test('the focus moves to the title of a new page, and back to its old place', async () => {
  const app = await openApp('/#/pages/account/account')
  const hasFocus = (part: string, name: string) =>
    page(app).locator(`${part}:focus`).filter({ hasText: name }).waitFor()
  for (const name of ['设置', '语言切换']) {
    await tap(app, name)
    await hasFocus('h1', name)
  }
  await app.goBack()
  await hasFocus('[role=button]', '语言切换')
  await app.goBack()
  // A tab that is shown again is read out, not the tab that the user has left.
  for (const name of ['首页', '我的']) await page(app).locator('nav').getByText(name).click()
  await hasFocus('h1', '我的')
})

test('the language changes immediately and stays after a restart', async () => {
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
