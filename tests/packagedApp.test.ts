import { existsSync, readFileSync } from 'node:fs'
import { extname } from 'node:path'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { HOSTS } from '../src/environment/settings.ts'
import { fakePhone } from '../src/platform/phone/fakePhone.ts'
import {
  address,
  arrives,
  button,
  dialog,
  leaveForAMoment,
  openApp,
  page,
  see,
  signIn,
  tap,
} from './phone.ts'

/** The address from which Android phones load the packaged app. */
const HOME = 'https://localhost'

const TYPES: Record<string, string> = {
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.svg': 'image/svg+xml',
}

/** The beginning of a JPEG file in Base64. */
const JPEG = /^\/9j\//

/** The addresses that have received reports. */
const reported = new Set<string>()

/** Opens the release for phones with a simulated native part. Its requests reach the local gateway. */
async function openPackagedApp(
  platform: 'android' | 'ios' = 'android',
  site = '1001',
  link?: string,
): Promise<Page> {
  const app = await openApp()
  await app.route(`${HOME}/**`, async (route) => {
    const { pathname, search } = new URL(route.request().url())
    const file = `.cache/phone${pathname === '/' ? '/index.html' : decodeURIComponent(pathname)}`
    // The gateway has the pictures of the sample world as files.
    if (existsSync(file)) {
      return route.fulfill({ body: readFileSync(file), contentType: TYPES[extname(file)] })
    }
    const picture = await fetch(address + pathname + search)
    return route.fulfill({
      body: Buffer.from(await picture.arrayBuffer()),
      contentType: picture.headers.get('content-type') ?? '',
    })
  })
  const { analytics, monitoring } = HOSTS.prod
  for (const host of [analytics, monitoring]) {
    await app.route(`${host}/**`, (route) => {
      reported.add(host)
      return route.fulfill()
    })
  }
  await app.exposeFunction('sendNatively', sendNatively)
  await app.addInitScript(`
    localStorage.DEFAULT_LBS_ID ??= '"${site}"'
    window.sites = {}
    window.cards = []
    // On an iPhone the app has no web address, and sendBeacon throws for relative ones.
    const send = navigator.sendBeacon.bind(navigator)
    navigator.sendBeacon = (address, batch) => {
      const { protocol } = new URL(address, '${platform === 'ios' ? 'capacitor' : 'https'}://localhost')
      if (protocol !== 'https:') throw new TypeError('Beacons can only be sent over HTTP(S)')
      return send(address, batch)
    }
    window.phone = (${fakePhone})('${platform}', {
      'App.getLaunchUrl': () => (${JSON.stringify({ url: link })}),
      'Camera.checkPermissions': () => ({ camera: 'denied' }),
      'NativeSettings.open': ({ optionAndroid }) => void (window.openSettings = optionAndroid),
      'Services.ask': sendNatively,
      'PartnerApps.getInstalled': () => ({ weixin: true, alipay: true }),
      'PartnerApps.share': (card) => void cards.push(card),
      'PartnerSite.open': ({ id, address }) => void (sites[id] = { address }),
      'PartnerSite.show': ({ id, place }) => void Object.assign(sites[id] ?? {}, { place }),
      'PartnerSite.close': ({ id }) => void delete sites[id],
      'StatusBar.setOverlaysWebView': ({ overlay }) => void (window.isBelowStatusBar = !overlay),
    })
  `)
  await app.goto(HOME)
  return app
}

interface NativeRequest {
  url: string
  method: string
  headers: Record<string, string>
  body?: string
  answerFile?: string
}

async function sendNatively({ url, method, headers, body, answerFile }: NativeRequest) {
  const { pathname, search } = new URL(url)
  const content = body === undefined ? undefined : Buffer.from(body, 'base64')
  const response = await fetch(address + pathname + search, { method, headers, body: content })
  const answer = Buffer.from(await response.arrayBuffer())
  return {
    status: response.status,
    type: response.headers.get('content-type') ?? '',
    date: response.headers.get('date') ?? '',
    body: answerFile ? `data:;base64,${answer.toString('base64')}` : answer.toString(),
  }
}

const tell = (app: Page, event: string, data: object): Promise<void> =>
  app.evaluate(`phone.tell(${JSON.stringify(event)}, ${JSON.stringify(data)})`)
const sites = (app: Page) =>
  app.evaluate('Object.entries(sites)') as Promise<[string, { address: string; place?: object }][]>

test('the packaged app signs in, follows links, shows partner sites in their own views and respects permissions', async () => {
  const app = await openPackagedApp()
  await see(app, '首页')
  expect(await app.evaluate('isBelowStatusBar')).toBe(true)
  await tell(app, 'App.appUrlOpen', { url: 'velmora://app#/pages/login/login' })
  await signIn(app, '13800000001')
  await see(app, '首页')

  await tell(app, 'App.appUrlOpen', {
    url: 'velmora://app#/pages/webView/eventH5?url=%2Fpages%2Findex',
  })
  await expect.poll(() => sites(app)).toHaveLength(1)
  const [[id, { address: site, place }]] = (await sites(app)) as [
    [string, { address: string; place?: object }],
  ]
  expect(site).toMatch(/^https:\/\/events\.velmora\.example\/.*sessionId=/)
  expect(place).toBeUndefined()
  await tell(app, 'PartnerSite.load', { id: Number(id) })
  await expect.poll(async () => (await sites(app))[0]![1].place).toMatchObject({ x: 0, width: 375 })

  // WeChat requires a picture for each card. A second quick tap must not open it again.
  await button(app, /分享/).dblclick()
  await expect
    .poll(() => app.evaluate('cards'))
    .toMatchObject([{ title: '热门活动', picture: expect.stringMatching(JPEG) }])

  // The site's view would cover messages of the app.
  const top = () => app.evaluate('Object.values(sites)[0].place.y') as Promise<number>
  await expect.poll(top).toBe(44)
  await tell(app, 'Network.networkStatusChange', { connected: true, connectionType: 'cellular' })
  await tell(app, 'Network.networkStatusChange', { connected: true, connectionType: 'wifi' })
  await expect.poll(top).toBeGreaterThan(44)

  const record = JSON.stringify({ openPage: '/pages/account/setup' })
  await tell(app, 'PartnerSite.message', { id: Number(id), record })
  await see(app, 'Version')
  expect(await app.evaluate('cards')).toHaveLength(1)
  expect((await sites(app))[0]![1].place).toBeUndefined()
  await tell(app, 'App.backButton', { canGoBack: false })
  await expect.poll(async () => (await sites(app))[0]![1].place).toBeTruthy()
  await tell(app, 'App.backButton', { canGoBack: true })
  await expect.poll(() => sites(app)).toEqual([])

  // Phones only accept encoded addresses, and only open sites with TLS.
  await tell(app, 'App.appUrlOpen', {
    url: 'velmora://app#/pages/common/webview/webview?url=Http%3A%2F%2FNews.example',
  })
  await expect.poll(async () => (await sites(app))[0]?.[1].address).toBe('https://news.example/')
  // A site that never finishes loading is shown anyway.
  await expect.poll(async () => (await sites(app))[0]?.[1].place, { timeout: 10_000 }).toBeTruthy()

  // Opening the same link again must not clear the form.
  const form = { url: 'velmora://app#/pages/package-profile/vehicle/vehicle-add' }
  await tell(app, 'App.appUrlOpen', form)
  const choice = page(app).getByRole('radio', { name: '新能源' })
  await choice.click()
  await tell(app, 'App.appUrlOpen', form)
  await app.evaluate('new Promise((resolve) => setTimeout(resolve, 300))')
  expect(await choice.getAttribute('aria-checked')).toBe('true')

  // A user who has permanently refused the camera is shown where to allow it.
  await tell(app, 'App.appUrlOpen', {
    url: 'velmora://app#/pages/package-profile/personal-detail/personal-detail',
  })
  await see(app, '注册时间')
  await page(app).locator('.picture').click()
  await dialog(app).getByText('拍摄').click()
  const question = app.getByRole('alertdialog', { name: '当前无相机权限' })
  await question.getByRole('button', { name: '前往系统设置' }).click()
  await expect.poll(() => app.evaluate('window.openSettings')).toBe('application_details')
})

/** The phone opens the app the next morning with a link or a shortcut. The app restarts first. */
const wake = (app: Page, event: string, data: object) =>
  app.evaluate(`
    const turn = (isHidden) => {
      Object.defineProperty(document, 'hidden', { value: isHidden, configurable: true })
      document.dispatchEvent(new Event('visibilitychange', { bubbles: true }))
    }
    turn(true)
    const evening = Date.now()
    Date.now = () => evening + 8 * 3_600_000
    const tell = () => phone.tell(${JSON.stringify(event)}, ${JSON.stringify(data)})
    // Android phones send the event before the app is shown, iPhones after that.
    if (Capacitor.getPlatform() === 'android') tell()
    turn(false)
    if (Capacitor.getPlatform() === 'ios') tell()
  `)

test.each(['android', 'ios'] as const)(
  'a shortcut and a link that open the app the next morning are followed once (%s)',
  async (platform) => {
    reported.clear()
    const app = await openPackagedApp(platform)
    await see(app, '首页')
    await expect.poll(() => app.evaluate('localStorage.DEFAULT_LBS')).toBeTruthy()
    // Waits until the app has stopped checking for a shortcut.
    await app.evaluate('new Promise((resolve) => setTimeout(resolve, 200))')
    await wake(app, 'AppShortcuts.click', { shortcutId: 'qrcode' })
    await arrives(app, '/pages/login/login')
    await wake(app, 'App.appUrlOpen', { url: 'velmora://app#/pages/account/setup' })
    await see(app, 'Version')
    await wake(app, 'App.none', {})
    await see(app, '首页')
    // "Back" leaves the app instead of opening yesterday's pages. A question about agreements may add a history entry.
    await expect
      .poll(() => app.evaluate('navigation.currentEntry.index - (history.state.isGuard ? 1 : 0)'))
      .toBe(0)
    await expect.poll(() => reported.size).toBe(2)
  },
)

test('the shortcut shows the pass code of the user’s own site, and pages below a link stay at theirs', async () => {
  const app = await openPackagedApp()
  await app.routeWebSocket(/ws-access/, () => {})
  const follow = (link: string) => tell(app, 'App.appUrlOpen', { url: `velmora://app${link}` })
  await see(app, '首页')
  await follow('#/pages/login/login')
  await signIn(app, '13800000001')
  await see(app, '首页')
  const orders = '?brandId=10&lbsId=1002#/pages/package-repair/index/index'
  await follow(orders)
  await see(app, '厨房水龙头滴水')
  // Waits until the app has stopped checking whether a shortcut has opened it.
  await app.evaluate('new Promise((resolve) => setTimeout(resolve, 1000))')
  await leaveForAMoment(app, () => tell(app, 'AppShortcuts.click', { shortcutId: 'qrcode' }))
  await see(app, '1号楼-12F')

  await follow(orders)
  await see(app, '厨房水龙头滴水')
  await leaveForAMoment(app, () => follow('?brandId=20&lbsId=2001#/pages/package-profile/space/space'))
  await see(app, '没有符合条件的空间')
  await app.goBack()
  await tap(app, '发起报修')
  await see(app, '问题描述')
})

test('from the link that starts the app, the back key leads to the home tab, and then out of the app', async () => {
  const app = await openPackagedApp('android', '1001', 'velmora://app#/pages/account/setup')
  await see(app, 'Version')
  await tell(app, 'App.backButton', { canGoBack: true })
  await see(app, '首页')
  expect(await app.evaluate('navigation.canGoBack')).toBe(false)
})

test('a guest agrees to the privacy policy before WeChat’s library reads data of the phone', async () => {
  const app = await openPackagedApp('android', '1201')
  await see(app, '首页')
  await tell(app, 'App.appUrlOpen', { url: 'velmora://app#/pages/common/rich-text/rich-text?adId=4&cms=v2' })
  await tap(app, '分享')
  await tap(app, '不同意')
  await button(app, '分享').dblclick()
  expect(await app.evaluate('cards')).toEqual([])
  await tap(app, '同意并继续')
  await see(app, '分享')
  await expect.poll(() => app.evaluate('cards')).toMatchObject([{ title: '搬进来的第一周' }])
})

test.each([
  ['Android', 'CSS.supports = () => false'],
  ['iPhone', 'delete Document.prototype.adoptedStyleSheets'],
])('users with an old %s are told what to update', async (_, lack) => {
  const app = await openPackagedApp()
  await app.addInitScript(lack)
  // An old web view can't parse the app's scripts.
  await app.route('**/*.js', (route) => route.fulfill({ contentType: 'text/javascript' }))
  await app.reload()
  await app.getByText('请更新手机系统').waitFor()
})
