import { computed, nextTick, shallowRef, type Component } from 'vue'
import { Page, parseAddress, type PageOptions } from './page'

/*
 * The stack is the current tab page, or the page that the app was opened with, and what was pushed on it. These
 * two lists are the truth; the browser's history follows them. Every history entry remembers its page, so that
 * the browser's own back and forward find it, and opens the address anew when the page is gone.
 */
const stack = shallowRef<readonly Page[]>([])
/** Visited tab pages stay mounted, also while another tab shows. */
const visitedTabs = shallowRef<readonly Page[]>([])

export const mountedPages = computed(() => [...new Set([...visitedTabs.value, ...stack.value])])
export const topPage = computed(() => stack.value.at(-1))

export interface PageSource {
  pages: readonly PageOptions[]
  /** Opened when the app's address names no page. */
  entry: string
  load(path: string): Promise<Component>
  onNotFound(address: string): void
  onLoadFailed(error: unknown, address: string): void
}

let source: PageSource

/** Opens the page that the browser's address names, alone in the stack. */
export function startPages(pageSource: PageSource): Promise<void> {
  source = pageSource
  addEventListener('popstate', () => {
    if (endTravel) endTravel()
    else void inTurn(followHistory)
  })
  return inTurn(async () => {
    await dropGuard()
    const asked = here()?.address ?? location.hash.slice(1)
    const page = (asked && (await createPage(asked))) || (await createPage(source.entry))
    if (!page) return
    writeEntry(page, 'replaceState', here()?.position ?? 0)
    show([page])
  })
}

// --- Navigation ------------------------------------------------------------------------------------------

const opening = new Map<string, Promise<boolean>>()

/** Opens a page on top of the stack. Answers whether it opened. A second tap while it opens changes nothing. */
export function navigateTo(address: string): Promise<boolean> {
  const underWay = opening.get(address)
  if (underWay) return underWay
  const opened = inTurn(async () => {
    if (isTab(address)) return showTab(address)
    const page = await createPage(address)
    if (!page) return false
    page.slides = true
    const entry = here()
    if (entry?.isGuard) writeEntry(page, 'replaceState', entry.position)
    else writeEntry(page, 'pushState', (entry?.position ?? -1) + 1)
    show([...stack.value, page])
    return true
  }).finally(() => opening.delete(address))
  opening.set(address, opened)
  return opened
}

/** Puts a page in the place of the one on top. With `from`, only while that page is still on top. */
export function redirectTo(address: string, from?: Page): Promise<boolean> {
  return inTurn(async () => {
    if (isLate(from)) return false
    if (isTab(address)) return showTab(address)
    const page = await createPage(address)
    if (!page) return false
    await dropGuard()
    const replaced = topPage.value
    writeEntry(page, 'replaceState', here()?.position ?? 0)
    show(
      [...stack.value.slice(0, -1), page],
      visitedTabs.value.filter((tab) => tab !== replaced),
    )
    return true
  })
}

/** Shows a tab page and closes all that was pushed on the one before. */
export function switchTab(address: string): Promise<boolean> {
  return inTurn(() => showTab(address))
}

/** Closes every page, the tab pages too, and opens one. */
export function relaunch(address: string): Promise<boolean> {
  return inTurn(async () => {
    const page = await createPage(address)
    if (!page) return false
    await becomeRoot(page)
    show([page], [])
    return true
  })
}

/**
 * Goes back, at most to the first page. An open sheet or dialog is closed instead. With `from`, only while that
 * page is still on top.
 */
export function navigateBack(pages = 1, from?: Page): Promise<void> {
  return inTurn(async () => {
    // Whoever closes a sheet and goes back in one breath means the page.
    await nextTick()
    if (isLate(from) || closeTopLayer()) return
    const remaining = stack.value.slice(0, Math.max(1, stack.value.length - pages))
    const target = remaining.at(-1)
    if (!target || target === topPage.value) return
    show(remaining)
    await travel(target.position - (here()?.position ?? target.position))
  })
}

/** A page that waited for something has no say any more once another page covers it. */
function isLate(from: Page | undefined): boolean {
  return from !== undefined && from !== topPage.value
}

/** Starts the app anew with a page on top; back leads to what was there before. */
export function restartAt(address: string): void {
  const entry: Entry = { page: 0, address, position: (here()?.position ?? -1) + 1 }
  history.pushState(entry, '', `#${address}`)
  location.reload()
}

export function pageStack(): readonly Page[] {
  return stack.value
}

async function showTab(address: string): Promise<boolean> {
  const { path } = parseAddress(address)
  const page = visitedTabs.value.find((tab) => tab.options.path === path) ?? (await createPage(address))
  if (!page?.options.tab) return false
  if (page !== topPage.value) {
    await becomeRoot(page)
    show([page])
  }
  return true
}

function isTab(address: string): boolean {
  return optionsOf(address)?.tab === true
}

function optionsOf(address: string): PageOptions | undefined {
  const { path } = parseAddress(address)
  return source.pages.find((page) => page.path === path)
}

async function createPage(address: string): Promise<Page | undefined> {
  const options = optionsOf(address)
  if (!options) {
    source.onNotFound(address)
    return undefined
  }
  try {
    return new Page(address, options, await source.load(options.path))
  } catch (error) {
    source.onLoadFailed(error, address)
    return undefined
  }
}

/** The one place where the lists change: pages hear of it from the top down, the page that now shows last. */
function show(next: readonly Page[], tabs = visitedTabs.value): void {
  const before = mountedPages.value
  const covered = topPage.value
  const root = next[0]
  const nextTabs = root?.options.tab && !tabs.includes(root) ? [...tabs, root] : tabs
  const remaining = new Set([...nextTabs, ...next])
  for (const page of before.toReversed()) {
    if (!remaining.has(page)) void page.emit('unload')
  }
  if (covered && covered !== next.at(-1) && remaining.has(covered)) setShown(covered, false)
  stack.value = next
  visitedTabs.value = nextTabs
  const top = next.at(-1)
  if (top && top !== covered) setShown(top, true)
}

function setShown(page: Page, isShown: boolean): void {
  if (page.isShown === isShown) return
  page.isShown = isShown
  void page.emit(isShown ? 'show' : 'hide')
}

/** The app went to the background or came back: so did its page on top. */
export function setAppInFront(isInFront: boolean): void {
  if (topPage.value) setShown(topPage.value, isInFront)
}

// --- Sheets and dialogs: going back closes the top one first ------------------------------------------------

interface Layer {
  /** Without a page the layer lies over all of them. */
  page?: Page
  close(): void
}

let layers: readonly Layer[] = []

const topLayer = () => layers.findLast(({ page }) => !page || page === topPage.value)

/** Tells the stack of an open sheet or dialog; the answer takes it off again. */
export function openLayer(close: () => void, page?: Page): () => void {
  const layer: Layer = { page, close }
  layers = [...layers, layer]
  void inTurn(matchGuard)
  return () => {
    layers = layers.filter((other) => other !== layer)
    void inTurn(matchGuard)
  }
}

function closeTopLayer(): boolean {
  const layer = topLayer()
  layer?.close()
  return layer !== undefined
}

/** While a layer is open, the page has a second history entry for the browser's back to take off. */
async function matchGuard(): Promise<void> {
  await nextTick()
  const page = topPage.value
  if (!page) return
  if (!topLayer()) await dropGuard()
  else if (!here()?.isGuard) {
    const guard: Entry = { page: page.id, address: page.address, position: page.position + 1, isGuard: true }
    history.pushState(guard, '', `#${page.address}`)
  }
}

async function dropGuard(): Promise<void> {
  if (here()?.isGuard) await travel(-1)
}

// --- The browser's history -----------------------------------------------------------------------------------

/** What an entry of the browser's history remembers. */
interface Entry {
  page: number
  address: string
  position: number
  /** An entry on top of the page's own, for the browser's back to take off when it closes a sheet. */
  isGuard?: true
}

const here = () => history.state as Entry | null

function writeEntry(page: Page, how: 'pushState' | 'replaceState', position: number): void {
  page.position = position
  const entry: Entry = { page: page.id, address: page.address, position }
  history[how](entry, '', `#${page.address}`)
}

let latest: Promise<unknown> = Promise.resolve()

/** Navigations run one at a time, in the order in which they were asked for. */
function inTurn<Result>(navigation: () => Promise<Result>): Promise<Result> {
  const run = latest.then(navigation)
  latest = run.catch(() => undefined)
  return run
}

let endTravel: (() => void) | undefined

/** Moves within the browser's history, which takes its time, without following it. */
function travel(steps: number): Promise<void> {
  if (steps === 0) return Promise.resolve()
  return new Promise((resolve) => {
    // Browsers forget the oldest entries of a long history and then don't move at all.
    const timer = setTimeout(() => endTravel?.(), 500)
    endTravel = () => {
      endTravel = undefined
      clearTimeout(timer)
      resolve()
    }
    moveInHistory(steps)
  })
}

/** Sites shown in frames have entries of their own between the app's; `history.go` would count them. */
function moveInHistory(steps: number): void {
  const here = 'navigation' in window ? navigation.currentEntry : null
  const entry = here && navigation.entries()[here.index + steps]
  if (entry) navigation.traverseTo(entry.key).finished?.catch(() => undefined)
  else history.go(steps)
}

async function becomeRoot(page: Page): Promise<void> {
  await travel(-(here()?.position ?? 0))
  writeEntry(page, 'replaceState', 0)
}

/** The user moved with the browser's own buttons, or typed an address. */
async function followHistory(): Promise<void> {
  const entry = here()
  const top = topPage.value
  if (entry && entry.page === top?.id) {
    if (!entry.isGuard) closeTopLayer()
    return matchGuard()
  }
  const known = stack.value.findIndex((page) => page.id === entry?.page)
  if (known >= 0) {
    show(stack.value.slice(0, known + 1))
    return matchGuard()
  }
  const address = entry?.address ?? location.hash.slice(1)
  const position = entry?.position ?? (top?.position ?? -1) + 1
  const page = isTab(address) ? undefined : await createPage(address)
  if (page) {
    writeEntry(page, 'replaceState', position)
    show([...stack.value.filter((below) => below.position < position), page])
  } else if (top) {
    writeEntry(top, 'replaceState', position)
    if (isTab(address)) await showTab(address)
  }
}
