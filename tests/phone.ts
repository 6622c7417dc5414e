import { chromium, type Browser, type BrowserContextOptions, type Page } from 'playwright-core'
import { afterAll, beforeAll, expect, inject, onTestFinished } from 'vitest'
import { findChromium } from '../scripts/chromium.js'

let browser: Browser

beforeAll(async () => {
  browser = await chromium.launch({ executablePath: findChromium() })
})

afterAll(() => browser.close())

export const address = inject('address')

const PHONE: BrowserContextOptions = {
  viewport: { width: 375, height: 812 },
  hasTouch: true,
  // Pages then appear at once instead of sliding in.
  reducedMotion: 'reduce',
}

/** A new phone with the app open at an address. What the app reports to the console fails the test. */
export async function openApp(path = '/'): Promise<Page> {
  const context = await browser.newContext(PHONE)
  context.setDefaultTimeout(10_000)
  const page = await context.newPage()
  const complaints: string[] = []
  page.on('console', (message) => {
    if (message.type() === 'error' || message.type() === 'warning') complaints.push(message.text())
  })
  page.on('pageerror', (error) => complaints.push(error.message))
  onTestFinished(async () => {
    await context.close()
    expect(complaints).toEqual([])
  })
  await page.goto(address + path)
  return page
}
