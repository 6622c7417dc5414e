import { expect, test } from 'vitest'
import { address, back, go, openApp, page, see } from './phone.ts'

/** Also where the storage takes nothing more. */
const speakEnglish = () => (localStorage.CURRENT_LANG = '"en"')

test.each<[string, () => void]>([
  ['without a database', () => Object.defineProperty(window, 'indexedDB', { value: undefined })],
  [
    'that keeps nothing for a tab',
    () =>
      Object.defineProperty(window, 'sessionStorage', {
        get() {
          throw new DOMException('Access is denied for this document.', 'SecurityError')
        },
      }),
  ],
  [
    'that is full',
    () => {
      const refuse = () => {
        throw new DOMException('Full', 'QuotaExceededError')
      }
      Storage.prototype.setItem = refuse
      IDBObjectStore.prototype.put = refuse
    },
  ],
  [
    'with records of another shape',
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
  await app.addInitScript(speakEnglish)
  await app.reload()
  await page(app).getByText('Home', { exact: true }).waitFor()
})

test('an English start has its words before the content service answers', async () => {
  const app = await openApp()
  await app.evaluate(speakEnglish)
  await app.goto(`${address}/?restarted#/pages/account/account`)
  await see(app, 'Log in/Register')
  await app.route('**/content-key-values-by-locale*', () => {})
  await app.reload()
  await see(app, 'Log in/Register')
})

test('files that are lost once cost the user nothing', async () => {
  const app = await openApp('/#/pages/login/login')
  const phoneNumber = page(app).getByPlaceholder('请输入您的手机号码')
  await phoneNumber.fill('13800000001')
  const lost = new Set<string>()
  await app.route('**/assets/*.{js,css}', async (route) => {
    const file = route.request().url()
    if (lost.has(file)) return route.continue()
    lost.add(file)
    return route.fulfill({ status: 403 })
  })
  await go(app, '/pages/package-profile/language-switch/language-switch')
  await see(app, 'English')
  expect([...lost].join()).toMatch(/js.*css|css.*js/)
  await back(app)
  expect(await phoneNumber.inputValue()).toBe('13800000001')
})
