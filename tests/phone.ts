import type { AddressInfo } from 'node:net'
import { chromium, type BrowserContextOptions, type Page } from 'playwright-core'
import { preview } from 'vite'
import { afterAll, expect, onTestFinished } from 'vitest'
import { findChromium } from '../scripts/chromium.js'
import { sentCode as readSms, signIn as fillInSignIn } from '../scripts/signIn.js'

/*
 * Each file of journeys has a browser and a gateway of its own, so that what one does to the sample world is nothing
 * to the others.
 */
const server = await preview({ mode: 'dev', preview: { port: 0, open: false } })
const browser = await chromium.launch({ executablePath: findChromium() })

afterAll(async () => {
  await browser.close()
  await server.close()
})

export const address = `http://localhost:${(server.httpServer.address() as AddressInfo).port}`

const PHONE: BrowserContextOptions = {
  viewport: { width: 375, height: 812 },
  hasTouch: true,
  // Pages then appear at once instead of sliding in.
  reducedMotion: 'reduce',
  // Its user has been through the first run and chose the flagship tower.
  storageState: {
    cookies: [],
    origins: [{ origin: address, localStorage: [{ name: 'DEFAULT_LBS_ID', value: '"1001"' }] }],
  },
}

/** A phone of its own with the app open at an address. What the app reports to the console fails the test. */
export async function openApp(path = '/', options: BrowserContextOptions = {}): Promise<Page> {
  const context = await browser.newContext({ ...PHONE, ...options })
  context.setDefaultTimeout(10_000)
  const page = await context.newPage()
  const complaints: string[] = []
  page.on('console', (message) => {
    const isComplaint = message.type() === 'error' || message.type() === 'warning'
    // The browser tells of every refused call. That a token has expired, or the store takes no file, is the app's business.
    if (isComplaint && !/status of 40[13]/.test(message.text())) complaints.push(message.text())
  })
  page.on('pageerror', (error) => complaints.push(error.message))
  onTestFinished(async () => {
    await context.close()
    expect(complaints).toEqual([])
  })
  await page.goto(address + path)
  return page
}

/** The page that the user sees; those below it are inert. */
export const shown = '.page-frame:not([inert])'

/** Signs in on the sign-in page, which must be open. */
export const signIn = (app: Page, phoneNumber: string) => fillInSignIn(app, address, phoneNumber)

/** The code in the latest SMS to a phone number. */
export const sentCode = (app: Page, phoneNumber: string) => readSms(app, address, phoneNumber)

/** Sets how the sample world answers, as the operator would. */
export async function operate(app: Page, name: string, value: string): Promise<void> {
  await app.request.post(`${address}/operator/choices`, { form: { name, value } })
}
