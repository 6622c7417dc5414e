// @ts-check
/*
 * Measures the built app at the size of a phone, on a processor that is slowed down four times. Prints one JSON record
 * as its last line, and doesn't compare the figures with any limits.
 */
import { gzipSync } from 'node:zlib'
import { chromium } from 'playwright-core'
import { preview } from 'vite'
import { findChromium } from './chromium.js'
import { signIn } from './signIn.js'

const STARTS = 7
const OPENINGS = 200
const WARM_UP = 10
/** Milliseconds until the app has also loaded the parts that it doesn't need at the start. */
const REST = 4000

const server = await preview({ mode: 'dev', preview: { port: 0, open: false } })
const { port } = /** @type {import('node:net').AddressInfo} */ (server.httpServer.address())
const address = `http://localhost:${port}`
const browser = await chromium.launch({ executablePath: findChromium() })
// For measuring memory. Doesn't compile scripts, because compiled code would be counted, too.
const interpreter = await chromium.launch({
  executablePath: findChromium(),
  args: ['--js-flags=--no-sparkplug --no-maglev --no-turbofan'],
})

/** Storage of a user who has already chosen a site, as at most starts. */
const returningUser = await chooseSite()

const starts = []
for (let run = 0; run < STARTS; run += 1) starts.push(await measureStart())
const { opened, left } = await measureNavigation()

console.log(
  JSON.stringify({
    js_gzip_kb: median(starts.map((start) => start.script)),
    first_content_ms: median(starts.map((start) => start.firstContent)),
    ready_ms: median(starts.map((start) => start.ready)),
    open_ms: median(opened),
    back_ms: median(left),
    pass_code_ms: median(await measurePassCode()),
    heap_growth_pct: await measureHeap(),
  }),
)

await browser.close()
await interpreter.close()
await server.close()

async function chooseSite() {
  const context = await browser.newContext({
    storageState: {
      cookies: [],
      origins: [{ origin: address, localStorage: [{ name: 'DEFAULT_LBS_ID', value: '"1001"' }] }],
    },
  })
  const page = await context.newPage()
  await page.goto(address)
  await page.waitForFunction(() => localStorage.getItem('DEFAULT_LBS') !== null)
  const state = await context.storageState()
  await context.close()
  return state
}

/** Opens a browser like a phone's, with an empty cache. */
async function openPhone(engine = browser) {
  const context = await engine.newContext({
    storageState: returningUser,
    viewport: { width: 375, height: 812 },
    hasTouch: true,
    reducedMotion: 'reduce',
  })
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  return { context, page, devtools }
}

/**
 * Starts the app. Returns when the home tab shows content, when the tab bar takes taps, and the size of the scripts.
 */
async function measureStart() {
  const { context, page } = await openPhone()
  await page.addInitScript(() => {
    const watcher = new MutationObserver(() => {
      if (!document.querySelector('nav button')) return
      watcher.disconnect()
      // After the next frame the tab bar is drawn and takes taps.
      requestAnimationFrame(() => setTimeout(() => performance.mark('ready')))
    })
    watcher.observe(document, { childList: true, subtree: true })
  })
  await page.goto(address)
  await page.waitForFunction(() =>
    ['ready', 'first-contentful-paint'].every((name) => performance.getEntriesByName(name).length > 0),
  )
  const { scripts, ...times } = await page.evaluate(() => {
    const ready = performance.getEntriesByName('ready')[0]?.startTime ?? 0
    const loaded = performance.getEntriesByType('resource').filter(({ startTime }) => startTime < ready)
    return {
      scripts: loaded.map(({ name }) => name).filter((name) => name.endsWith('.js')),
      firstContent: performance.getEntriesByName('first-contentful-paint')[0]?.startTime ?? 0,
      ready,
    }
  })
  await context.close()
  const sizes = await Promise.all(scripts.map(zippedSize))
  return { script: sizes.reduce((sum, size) => sum + size, 0) / 1024, ...times }
}

/** @param {string} script */
async function zippedSize(script) {
  return gzipSync(Buffer.from(await (await fetch(script)).arrayBuffer())).length
}

/** Measures how long the settings take to open from the account tab, and how long the way back takes. */
async function measureNavigation() {
  const { context, page } = await openPhone()
  await openAccountTab(page)
  const times = await openAndLeave(page, OPENINGS)
  await context.close()
  return times
}

/** Measures the time from a tap on the pass-code tab until a gate can read the code. Restarts the app for each run. */
async function measurePassCode() {
  const { context, page } = await openPhone()
  await page.goto(`${address}/#/pages/login/login`)
  await signIn(page, address, '13800000003')
  const tab = page.getByRole('button', { name: '通行码' })
  await tab.waitFor()
  const times = []
  for (let run = 0; run < STARTS; run += 1) {
    await page.goto(`${address}/?start=${run}`)
    await tab.waitFor()
    await page.waitForTimeout(REST)
    times.push(await tab.evaluate(timeToCode))
  }
  await context.close()
  return times
}

/** @param {Element} tab */
async function timeToCode(tab) {
  const pause = () => new Promise((resolve) => setTimeout(resolve))
  const start = performance.now()
  tab.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  const isReadable = () => {
    const code = /** @type {HTMLImageElement | null} */ (document.querySelector('.pass-picture .code img'))
    return code?.complete && !document.querySelector('.k-toast:not(.fade-leave-active)')
  }
  while (!isReadable()) await pause()
  await new Promise(requestAnimationFrame)
  await pause()
  return performance.now() - start
}

/** Returns by how many per cent the heap grows while pages are opened and closed. The first ones don't count. */
async function measureHeap() {
  const { context, page, devtools } = await openPhone(interpreter)
  await openAccountTab(page)
  await openAndLeave(page, WARM_UP)
  const before = await heapInUse(devtools)
  await openAndLeave(page, OPENINGS)
  const after = await heapInUse(devtools)
  await context.close()
  return Math.round((after / before - 1) * 1000) / 10
}

/** @param {import('playwright-core').Page} page */
async function openAccountTab(page) {
  await page.goto(`${address}/#/pages/account/account`)
  await page.getByText('设置').waitFor()
  await page.waitForTimeout(REST)
}

/** @param {import('playwright-core').CDPSession} devtools */
async function heapInUse(devtools) {
  await devtools.send('HeapProfiler.collectGarbage')
  return (await devtools.send('Runtime.getHeapUsage')).usedSize
}

/**
 * Opens the settings and goes back, again and again. Returns the milliseconds from each tap until the page was drawn.
 *
 * @param {import('playwright-core').Page} page
 * @param {number} times
 */
function openAndLeave(page, times) {
  return page.evaluate(async (turns) => {
    const pages = () => document.querySelectorAll('.page-frame').length
    const pause = (time = 0) => new Promise((resolve) => setTimeout(resolve, time))

    /** @param {string} name @param {number} expected number of open pages after the tap */
    async function tap(name, expected) {
      const find = () =>
        [...document.querySelectorAll('.page-frame:not([inert]) button')].find(({ ariaLabel, textContent }) =>
          (ariaLabel ?? textContent).includes(name),
        )
      // A page may still be loading the part with the button.
      while (!find()) await pause()
      const start = performance.now()
      find()?.dispatchEvent(new MouseEvent('click', { bubbles: true }))
      while (pages() !== expected) await pause()
      await new Promise(requestAnimationFrame)
      await pause()
      const time = performance.now() - start
      // The browser updates its history a little later.
      await pause(20)
      return time
    }

    const opened = []
    const left = []
    for (let turn = 0; turn < turns; turn += 1) {
      opened.push(await tap('设置', 2))
      left.push(await tap('Back', 1))
    }
    return { opened, left }
  }, times)
}

/** @param {number[]} values */
function median(values) {
  const middle = values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0
  return Math.round(middle * 10) / 10
}
