import { existsSync, readFileSync } from 'node:fs'
import { extname } from 'node:path'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { HOSTS } from '../src/environment/settings.ts'
import { fakePhone } from '../src/platform/phone/fakePhone.ts'
import { address, dialog, openApp, page, see, signIn } from './phone.ts'

/** Where Android phones serve the packaged app. */
const HOME = 'https://localhost'

const TYPES: Record<string, string> = {
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.svg': 'image/svg+xml',
}

/** The release for phones, on a phone whose native half is made up; its calls reach the local gateway. */
async function openPackagedApp(): Promise<Page> {
  const app = await openApp()
  await app.route(`${HOME}/**`, async (route) => {
    const { pathname, search } = new URL(route.request().url())
    const file = `.cache/phone${pathname === '/' ? '/index.html' : decodeURIComponent(pathname)}`
    // Pictures of the sample world lie beside its gateway.
    if (existsSync(file)) {
      return route.fulfill({ body: readFileSync(file), contentType: TYPES[extname(file)] })
    }
    const picture = await fetch(address + pathname + search)
    return route.fulfill({
      body: Buffer.from(await picture.arrayBuffer()),
      contentType: picture.headers.get('content-type') ?? '',
    })
  })
  // Reports go out after a while.
  await app.route(`${HOSTS.prod.analytics}/**`, (route) => route.fulfill())
  await app.exposeFunction('sendNatively', sendNatively)
  await app.addInitScript(`
    localStorage.DEFAULT_LBS_ID ??= '"1001"'
    window.sites = {}
    window.phone = (${fakePhone})('android', {
      'Camera.checkPermissions': () => ({ camera: 'denied' }),
      'NativeSettings.open': ({ optionAndroid }) => void (window.openSettings = optionAndroid),
      'Services.ask': sendNatively,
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
}

async function sendNatively({ url, method, headers, body }: NativeRequest) {
  const { pathname, search } = new URL(url)
  const content = body === undefined ? undefined : Buffer.from(body, 'base64')
  const response = await fetch(address + pathname + search, { method, headers, body: content })
  return {
    status: response.status,
    type: response.headers.get('content-type') ?? '',
    date: response.headers.get('date') ?? '',
    body: await response.text(),
  }
}

const tell = (app: Page, event: string, data: object) =>
  app.evaluate(`phone.tell(${JSON.stringify(event)}, ${JSON.stringify(data)})`)
const sites = (app: Page) =>
  app.evaluate('Object.entries(sites)') as Promise<[string, { address: string; place?: object }][]>

test('the packaged app signs in, follows links, shows partners in views of their own and minds permissions', async () => {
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

  const record = JSON.stringify({ openPage: '/pages/account/setup' })
  await tell(app, 'PartnerSite.message', { id: Number(id), record })
  await see(app, 'Version')
  expect((await sites(app))[0]![1].place).toBeUndefined()
  await tell(app, 'App.backButton', { canGoBack: true })
  await expect.poll(async () => (await sites(app))[0]![1].place).toBeTruthy()
  await tell(app, 'App.backButton', { canGoBack: true })
  await expect.poll(() => sites(app)).toEqual([])

  // Who has refused the camera for good is led to where he can allow it.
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

test('who has an old web view is told what to update', async () => {
  const app = await openPackagedApp()
  await app.addInitScript('delete Array.prototype.toSorted')
  // It can't read the app's scripts.
  await app.route('**/*.js', (route) => route.fulfill({ contentType: 'text/javascript' }))
  await app.reload()
  await app.getByText('请更新 Android System WebView').waitFor()
})
