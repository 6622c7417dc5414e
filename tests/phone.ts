import type { AddressInfo } from 'node:net'
import { chromium, type BrowserContextOptions, type FileChooser, type Page } from 'playwright-core'
import { preview } from 'vite'
import { afterAll, afterEach, expect, onTestFinished } from 'vitest'
import { findChromium } from '../scripts/chromium.js'
import { sentCode as readCode, signIn as fillInSignIn } from '../scripts/signIn.js'

/**
 * Each phone would load two pages for the browser's own address bar, which take longer than the app. PaintHolding is
 * among what Playwright switches off, whose list this one replaces.
 */
const FEWER_FEATURES = '--disable-features=WebUIOmniboxPopup,WebUIOmniboxAimPopup,PaintHolding'

/*
 * Each file of journeys has a browser and a gateway of its own, so that what one does to the sample world is nothing
 * to the others.
 */
const server = await preview({ mode: 'dev', preview: { port: 0, open: false } })
export const address = `http://localhost:${(server.httpServer.address() as AddressInfo).port}`
// Its first answer waits for the gateway to load. On a busy machine that takes longer than the app waits.
await fetch(`${address}/operator`)

const browser = await chromium.launch({ executablePath: findChromium(), args: [FEWER_FEATURES] })

/** What one journey chose on the operator's page is nothing to the next one, also when it failed halfway. */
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
  // Pages then appear at once instead of sliding in.
  reducedMotion: 'reduce',
}

/** Its user has been through the first run and chose a site. */
export const atSite = (id: string): BrowserContextOptions => ({
  storageState: {
    cookies: [],
    origins: [{ origin: address, localStorage: [{ name: 'DEFAULT_LBS_ID', value: JSON.stringify(id) }] }],
  },
})

const FLAGSHIP = '1001'

/** A phone of its own with the app open at an address. What the app reports to the console fails the test. */
export async function openApp(path = '/', options: BrowserContextOptions = {}): Promise<Page> {
  const context = await browser.newContext({ ...PHONE, ...atSite(FLAGSHIP), ...options })
  context.setDefaultTimeout(60_000)
  const page = await context.newPage()
  const complaints: string[] = []
  page.on('console', (message) => {
    const isComplaint = message.type() === 'error' || message.type() === 'warning'
    // The browser tells of every refused call. That a token has expired, or the store takes no file, is the app's business.
    if (isComplaint && !/status of 40[13]/.test(message.text())) complaints.push(message.text())
  })
  page.on('pageerror', (error) => complaints.push(error.message))
  onTestFinished(async () => {
    // Calls that a journey didn't wait for may still be on their way. What becomes of them now is no complaint.
    const heard = [...complaints]
    await page.unrouteAll({ behavior: 'ignoreErrors' })
    await context.close()
    expect(heard).toEqual([])
  })
  await page.goto(address + path)
  return page
}

/** Opens a page for somebody who has signed in, at the site that he is known by or at another. */
export async function openSignedIn(path: string, phoneNumber = '13800000001', site?: string): Promise<Page> {
  const app = await openApp('/#/pages/login/login')
  await signIn(app, phoneNumber)
  await see(app, '我的')
  await (site ? restartAt(app, site, path) : go(app, path))
  return app
}

/**
 * Starts the app anew at a page of another site, as soon as it has kept who signed in. A move in the browser's history
 * that it hasn't ended would lead back from there: until then its entry names no page.
 */
export async function restartAt(app: Page, site: string, path: string): Promise<void> {
  await app.waitForFunction(() => localStorage.getItem('secure:SESSION_USER') && history.state?.page)
  await app.evaluate((id) => {
    localStorage.setItem('DEFAULT_LBS_ID', JSON.stringify(id))
    localStorage.removeItem('DEFAULT_LBS')
    // The app may be about to store the site that came with the sign-in.
    Storage.prototype.setItem = () => {}
  }, site)
  // Only an address that differs before its hash is loaded anew.
  await app.goto(`${address}/?${Date.now()}#${path}`)
}

/** Follows a link to a page of the app. */
export const go = (app: Page, path: string) => app.evaluate((hash) => void (location.hash = hash), path)

export const arrives = (app: Page, path: string) =>
  app.waitForFunction((start) => location.hash.startsWith(`#${start}`), path)

/** The page that the user sees; those below it are inert. */
export const shown = '.page-frame:not([inert])'
export const page = (app: Page) => app.locator(shown)

export const frames = (app: Page) => app.locator('.page-frame').count()

/** What a name or a text is part of, the first when there are several. */
export const button = (app: Page, name: string | RegExp) => page(app).getByRole('button', { name }).first()
export const tap = (app: Page, name: string | RegExp) => button(app, name).click()
export const see = (app: Page, text: string | RegExp) => page(app).getByText(text).first().waitFor()

/** The arrow of the page's bar, whose name is in both languages. */
export const back = (app: Page) => tap(app, / Back$/)

/** Sheets and questions, wherever they lie. */
export const dialog = (app: Page) => app.getByRole('dialog')

/** Picks files in the chooser that opens. */
export async function chooseFiles(
  app: Page,
  open: () => Promise<unknown>,
  files: Parameters<FileChooser['setFiles']>[0],
): Promise<void> {
  const [chooser] = await Promise.all([app.waitForEvent('filechooser'), open()])
  await chooser.setFiles(files)
}

/** Takes pictures or videos from the phone's album, in the sheet that asks for them. */
export const takeFromAlbum = (app: Page, ...files: string[]) =>
  chooseFiles(app, () => dialog(app).getByText('从手机相册选择').click(), files)

/** Signs in on the sign-in page, which must be open. */
export const signIn = (app: Page, phoneNumber: string) => fillInSignIn(app, address, phoneNumber)

/** The code that was last sent to a phone number or an e-mail address. */
export const sentCode = (app: Page, recipient: string) => readCode(app, address, recipient)

/** Posts a form of the operator's page. The redirect to the page, which is large, is for people. */
export async function postToOperator(app: Page, path: string, form: Record<string, string>): Promise<void> {
  const reply = await app.request.post(`${address}/operator/${path}`, { form, maxRedirects: 0 })
  expect(reply.status()).toBe(302)
}

/** Sets how the sample world answers, as the operator would. */
export const operate = (app: Page, name: string, value: string) =>
  postToOperator(app, 'choices', { name, value })

export const operatorPage = async (app: Page) => (await app.request.get(`${address}/operator`)).text()

/** Holds the newest pass code to a gate. */
export async function holdToGate(app: Page, verdict: 'accepted' | 'refused', message = ''): Promise<void> {
  const [, code = ''] = /name="code" value="([^"]+)"/.exec(await operatorPage(app)) ?? []
  await postToOperator(app, 'gate', { code, verdict, message })
}

/** Only another sign-in helps whoever is signed in now. */
export async function endSessions(app: Page): Promise<void> {
  // What the app asks in the background must not be the first to hear of it.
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

/** Lets these calls wait on their way, until the function that comes back sends them on. */
export async function holdBack(app: Page, calls: RegExp): Promise<() => void> {
  let sendOn = () => {}
  const isFree = new Promise<void>((resolve) => (sendOn = resolve))
  await app.route(calls, async (route) => {
    await isFree
    await route.continue()
  })
  return sendOn
}
