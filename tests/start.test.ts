import type { Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { address, back, go, openApp, openSignedIn, page, see, tap } from './phone.ts'

/** Also works where the test has made `setItem` fail. */
const chooseEnglish = () => (localStorage.CURRENT_LANG = '"en"')

test.each<[string, () => void]>([
  ['without a database', () => Object.defineProperty(window, 'indexedDB', { value: undefined })],
  [
    'without session storage',
    () =>
      Object.defineProperty(window, 'sessionStorage', {
        get() {
          throw new DOMException('Access is denied for this document.', 'SecurityError')
        },
      }),
  ],
  [
    'with full storage',
    () => {
      const refuse = () => {
        throw new DOMException('Full', 'QuotaExceededError')
      }
      Storage.prototype.setItem = refuse
      IDBObjectStore.prototype.put = refuse
    },
  ],
  [
    'with invalid stored records',
    () => {
      const keys = ['LangI18n', 'DEFAULT_LBS', 'ACCESS_FORM', 'LBS_SEARCH_RECORDS', 'defaultZoneCode']
      for (const key of keys) localStorage.setItem(key, '[{"en":5}]')
    },
  ],
])('the app starts in either language on a phone %s', async (_, spoil) => {
  const app = await openApp()
  await app.addInitScript(spoil)
  await app.reload()
  await see(app, '首页')
  await app.addInitScript(chooseEnglish)
  await app.reload()
  await page(app).getByText('Home', { exact: true }).waitFor()
})

test('an older Firefox shows pages, questions and messages', async () => {
  const app = await openApp()
  await app.addInitScript(() => {
    Reflect.deleteProperty(Intl, 'Segmenter')
    Reflect.deleteProperty(Array.prototype, 'toReversed')
  })
  await app.goto(`${address}/?restarted#/pages/login/login`)
  await tap(app, '登录/注册')
  await see(app, '请输入手机号')
  await back(app)
  await see(app, '首页')
})

test('the app starts beside a style sheet of a browser extension', async () => {
  const app = await openApp('/', { bypassCSP: true })
  await app.route('https://extension.example/*', (route) => route.fulfill({ status: 403 }))
  await app.route(`${address}/`, async (route) => {
    const response = await route.fetch()
    const sheet = '<link rel="stylesheet" href="https://extension.example/look.css">'
    await route.fulfill({ response, body: (await response.text()).replace('</head>', `${sheet}</head>`) })
  })
  await app.reload()
  await see(app, '首页')
})

test('the app starts in English before the content service responds, and without the Chinese texts', async () => {
  const app = await openApp()
  await app.evaluate(chooseEnglish)
  await app.goto(`${address}/?restarted#/pages/account/account`)
  await see(app, 'Log in / Register')
  await app.route('**/content-key-values-by-locale*', () => {})
  await app.route('**/assets/zh-*.js', (route) => route.fulfill({ status: 403 }))
  await app.reload()
  await see(app, 'Log in / Register')
})

test("if the English texts can't be loaded, the app starts in Chinese", async () => {
  const app = await openApp()
  await app.evaluate(chooseEnglish)
  await app.route('**/assets/{en,zh}-*.js', (route) => route.fulfill({ status: 403 }))
  await app.reload()
  await see(app, '首页')
})

test.each<[string, string, (route: Route) => void, { times?: number }]>([
  ['while another request is still running', '**/weather*', () => {}, {}],
  [
    'even if the request for the texts fails once',
    '**/content-key-values-by-locale*',
    (route) => void route.fulfill({ status: 403 }),
    { times: 1 },
  ],
])('a user can switch to English right after the start, %s', async (_, calls, answer, options) => {
  const app = await openApp()
  await app.route(calls, answer, options)
  await app.reload()
  await tap(app, 'Switch language')
  await see(app, 'Log in / Register')
})

test.each<[string, (route: Route) => Promise<void>]>([
  ['refused', (route) => route.fulfill({ status: 403 })],
  [
    'replaced by a page of the network',
    (route) => route.fulfill({ contentType: 'text/html', body: '<p>Sign in' }),
  ],
  ['cut off', cutOff],
])('files that are %s the first time are loaded again, and the user loses no input', async (_, spoil) => {
  const app = await openApp('/#/pages/login/login')
  const phoneNumber = page(app).getByPlaceholder('请输入您的手机号码')
  await phoneNumber.fill('13800000001')
  const lost = new Set<string>()
  await app.route('**/assets/*.{js,css}', async (route) => {
    const file = route.request().url()
    if (lost.has(file)) return route.continue()
    lost.add(file)
    return spoil(route)
  })
  await go(app, '/pages/package-profile/language-switch/language-switch')
  await see(app, 'English')
  expect([...lost].join()).toMatch(/js.*css|css.*js/)
  await back(app)
  expect(await phoneNumber.inputValue()).toBe('13800000001')
})

test.each([
  ['a page', 'language-*.js', '/pages/package-profile/language-switch/language-switch', '简体中文'],
  ['a part of a page', 'BillCard-*.js', '/pages/tabbar/home/home?lbsId=1002', '未支付账单'],
])(
  'if the server has a newer release without the file of %s, the app restarts',
  async (_, file, path, text) => {
    const app = await openSignedIn('/pages/account/setup')
    await see(app, 'Version')
    // Each file is requested twice before it counts as missing.
    await app.route(`**/assets/${file}`, (route) => route.fulfill({ status: 403 }), { times: 2 })
    await app.route(
      `${address}/`,
      async (route) => {
        const response = await route.fetch()
        const newer = (await response.text()).replace(/index-\w+\.js/, 'index-00000000.js')
        await route.fulfill({ response, body: newer })
      },
      { times: 1 },
    )
    await Promise.all([app.waitForEvent('load'), go(app, path)])
    await see(app, text)
  },
)

test('the app only appears when its style sheet is loaded', async () => {
  const app = await openApp()
  await app.route('**/assets/index.*.css', cutOff, { times: 1 })
  await app.reload()
  await see(app, '首页')
  expect(await page(app).evaluate((frame) => getComputedStyle(frame).position)).toBe('absolute')
})

async function cutOff(route: Route): Promise<void> {
  const response = await route.fetch()
  await route.fulfill({ response, body: (await response.text()).slice(0, 20) })
}
