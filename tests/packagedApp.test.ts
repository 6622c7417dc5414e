import { existsSync, readFileSync } from 'node:fs'
import { extname } from 'node:path'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { fakePhone } from '../src/platform/phone/fakePhone.ts'
import { address, openApp, see, signIn } from './phone.ts'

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
  await app.exposeFunction('sendNatively', sendNatively)
  await app.addInitScript(`
    localStorage.DEFAULT_LBS_ID ??= '"1001"'
    window.sites = {}
    window.phone = (${fakePhone})('android', {
      'CapacitorHttp.request': sendNatively,
      'PartnerSite.open': ({ id, address }) => void (sites[id] = { address }),
      'PartnerSite.show': ({ id, place }) => void Object.assign(sites[id] ?? {}, { place }),
      'PartnerSite.close': ({ id }) => void delete sites[id],
    })
  `)
  await app.goto(HOME)
  return app
}

interface NativeRequest {
  url: string
  method: string
  headers: Record<string, string>
  data?: string
}

async function sendNatively({ url, method, headers, data }: NativeRequest) {
  const { pathname, search } = new URL(url)
  const response = await fetch(address + pathname + search, { method, headers, body: data })
  const text = await response.text()
  const isJson = response.headers.get('content-type')?.includes('json')
  return {
    status: response.status,
    headers: Object.fromEntries(response.headers),
    data: isJson ? JSON.parse(text) : text,
  }
}

const tell = (app: Page, event: string, data: object) =>
  app.evaluate(`phone.tell(${JSON.stringify(event)}, ${JSON.stringify(data)})`)
const sites = (app: Page) =>
  app.evaluate('Object.entries(sites)') as Promise<[string, { address: string; place?: object }][]>

test('the packaged app signs in, follows links and shows partners in views of their own', async () => {
  const app = await openPackagedApp()
  await see(app, '首页')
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
})
