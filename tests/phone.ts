import type { AddressInfo } from 'node:net'
import { chromium, type BrowserContextOptions, type FileChooser, type Page } from 'playwright-core'
import { preview } from 'vite'
import { afterAll, afterEach, expect, onTestFinished } from 'vitest'
import { findChromium } from '../scripts/chromium.js'
import { sentCode as readCode, signIn as fillInSignIn } from '../scripts/signIn.js'

/**
 * Switches off two pages of the browser's own address bar, which each new page would load, too. Loading them takes
 * longer than loading the app. PaintHolding is in Playwright's list of disabled features, which this one replaces.
 */
const FEWER_FEATURES = '--disable-features=WebUIOmniboxPopup,WebUIOmniboxAimPopup,PaintHolding'

/*
 * Each file of journeys has its own browser and gateway, so that its changes to the sample world don't affect others.
 */
const server = await preview({ mode: 'dev', preview: { port: 0, open: false } })
export const address = `http://localhost:${(server.httpServer.address() as AddressInfo).port}`
// Loads the gateway before the first journey. On a busy machine this takes longer than the app waits.
await fetch(`${address}/operator`)

const browser = await chromium.launch({ executablePath: findChromium(), args: [FEWER_FEATURES] })

/** Resets the choices on the operator's page, also after a journey that has failed. */
afterEach(async () => {
  const reply = await fetch(`${address}/operator/choices/reset`, { method: 'POST', redirect: 'manual' })
  expect(reply.status).toBe(302)
})

afterAll(async () => {
  await browser.close()
  await server.close()
})

const PHONE: BrowserContextOptions = {
  viewport: { width: 375, height: 812 },
  hasTouch: true,
  // Pages then appear immediately instead of sliding in.
  reducedMotion: 'reduce',
}

/** A phone whose user has chosen this site before. */
export const atSite = (id: string): BrowserContextOptions => ({
  storageState: {
    cookies: [],
    origins: [{ origin: address, localStorage: [{ name: 'DEFAULT_LBS_ID', value: JSON.stringify(id) }] }],
  },
})

const FLAGSHIP = '1001'

/** Opens the app at an address, on a phone of its own. The journey fails if the app logs an error or a warning. */
export async function openApp(path = '/', options: BrowserContextOptions = {}): Promise<Page> {
  const context = await browser.newContext({ ...PHONE, ...atSite(FLAGSHIP), ...options })
  context.setDefaultTimeout(60_000)
  const page = await context.newPage()
  const complaints: string[] = []
  page.on('console', (message) => {
    const isComplaint = message.type() === 'error' || message.type() === 'warning'
    // Browsers log all refused requests, but an expired token or a refused file is a normal response.
    if (isComplaint && !/status of 40[13]/.test(message.text())) complaints.push(message.text())
  })
  page.on('pageerror', (error) => complaints.push(error.message))
  onTestFinished(async () => {
    // Copied first: requests that are still running when the journey ends may fail without being an error.
    const heard = [...complaints]
    await page.unrouteAll({ behavior: 'ignoreErrors' })
    await context.close()
    expect(heard).toEqual([])
  })
  await page.goto(address + path)
  return page
}

/** Opens a page for a signed-in user, at their own site or at another one. */
export async function openSignedIn(path: string, phoneNumber = '13800000001', site?: string): Promise<Page> {
  const app = await openApp('/#/pages/login/login')
  await signIn(app, phoneNumber)
  await see(app, '我的')
  await (site ? restartAt(app, site, path) : go(app, path))
  return app
}

/**
 * Restarts the app at a page of another site. Waits until the session is stored, and until the app has finished its
 * move in the browser's history: that move would undo the change of address.
 */
export async function restartAt(app: Page, site: string, path: string): Promise<void> {
  await app.waitForFunction(() => localStorage.getItem('secure:SESSION_USER') && history.state?.page)
  await app.evaluate((id) => {
    localStorage.setItem('DEFAULT_LBS_ID', JSON.stringify(id))
    localStorage.removeItem('DEFAULT_LBS')
    // The app may be about to store the site from the sign-in.
    Storage.prototype.setItem = () => {}
  }, site)
  // The browser only loads an address again if the part before the "#" has changed.
  await app.goto(`${address}/?${Date.now()}#${path}`)
}

/** Follows a link to a page of the app. */
export const go = (app: Page, path: string) => app.evaluate((hash) => void (location.hash = hash), path)

/**
 * Follows a link to a page with the same controls as this one. Waits until this one is hidden: a tap that has found its
 * control here would wait for it, and ignore the new page.
 */
export async function goToSimilar(app: Page, path: string): Promise<void> {
  const before = await page(app).elementHandle()
  await go(app, path)
  await before?.waitForElementState('hidden')
}

export const arrives = (app: Page, path: string) =>
  app.waitForFunction((start) => location.hash.startsWith(`#${start}`), path)

/** The visible page. Those below it are inert. */
export const shown = '.page-frame:not([inert])'
export const page = (app: Page) => app.locator(shown)

export const frames = (app: Page) => app.locator('.page-frame').count()

/** These accept a part of the name or text, and use the first match. */
export const button = (app: Page, name: string | RegExp) => page(app).getByRole('button', { name }).first()
export const tap = (app: Page, name: string | RegExp) => button(app, name).click()
export const see = (app: Page, text: string | RegExp) => page(app).getByText(text).first().waitFor()

/** The arrow in the page's bar. Its name contains both languages. */
export const back = (app: Page) => tap(app, / Back$/)

/** Sheets and dialogs of a page. */
export const dialog = (app: Page) => app.getByRole('dialog')

/** A question or notice of `showModal`, such as the one that `useAction` asks first. */
export const question = (app: Page) => app.getByRole('alertdialog')

/** Chooses files in the file chooser that opens. */
export async function chooseFiles(
  app: Page,
  open: () => Promise<unknown>,
  files: Parameters<FileChooser['setFiles']>[0],
): Promise<void> {
  const [chooser] = await Promise.all([app.waitForEvent('filechooser'), open()])
  await chooser.setFiles(files)
}

/** Chooses pictures or videos from the phone's album, in the sheet that asks for the source. */
export const takeFromAlbum = (app: Page, ...files: string[]) =>
  chooseFiles(app, () => dialog(app).getByText('从手机相册选择').click(), files)

/** Signs in on the sign-in page, which must be open. */
export const signIn = (app: Page, phoneNumber: string) => fillInSignIn(app, address, phoneNumber)

/** Returns the code that was last sent to a phone number or an e-mail address. */
export const sentCode = (app: Page, recipient: string) => readCode(app, address, recipient)

/** Submits a form of the operator's page. Doesn't follow the redirect, because that page is large. */
export async function postToOperator(app: Page, path: string, form: Record<string, string>): Promise<void> {
  const reply = await app.request.post(`${address}/operator/${path}`, { form, maxRedirects: 0 })
  expect(reply.status()).toBe(302)
}

/** Changes how the sample world responds, on the operator's page. */
export const operate = (app: Page, name: string, value: string) =>
  postToOperator(app, 'choices', { name, value })

export const operatorPage = async (app: Page) => (await app.request.get(`${address}/operator`)).text()

/** Holds the latest pass code to a gate. */
export async function holdToGate(app: Page, verdict: 'accepted' | 'refused', message = ''): Promise<void> {
  const [, code = ''] = /name="code" value="([^"]+)"/.exec(await operatorPage(app)) ?? []
  await postToOperator(app, 'gate', { code, verdict, message })
}

/** Ends all sessions, so that users have to sign in again. */
export async function endSessions(app: Page): Promise<void> {
  // A request in the background must not be the first to notice it.
  await holdBack(app, /\/questionnaire\//)
  await operate(app, 'Renewal of tokens', 'refused')
  await operate(app, 'Access tokens', 'expired, HTTP 401')
}

/** Leaves the app for another one, and comes back. */
export async function leaveForAMoment(app: Page, meanwhile = async () => {}): Promise<void> {
  const put = (isAway: boolean) =>
    app.evaluate((hidden) => {
      Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, isAway)
  await put(true)
  await meanwhile()
  await put(false)
}

/** Holds back matching requests until the returned function is called. */
export async function holdBack(app: Page, calls: RegExp): Promise<() => void> {
  let release = () => {}
  const isFree = new Promise<void>((resolve) => (release = resolve))
  await app.route(calls, async (route) => {
    await isFree
    await route.continue()
  })
  return release
}
