import { computed, nextTick, shallowRef, type Component } from 'vue'
import { here, moveTo, onUserMove, writeEntry, type Entry } from './browserHistory'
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

export function pageStack(): readonly Page[] {
  return stack.value
}

export interface PageSource {
  pages: readonly PageOptions[]
  /** Opened when the app's address names no page. */
  entry: string
  load(page: PageOptions): Promise<Component>
  /** Takes the place of a page that can't be drawn, and asks for another try by "retry". */
  broken: Component
  onNotFound(address: string): void
  /** Answers what to do about it. That is left undone when the user has gone elsewhere meanwhile. */
  onLoadFailed(error: unknown, address: string): Promise<() => unknown>
}

let source: PageSource

export const brokenPage = () => source.broken

/** Opens the page that the browser's address names, alone in the stack. Answers whether there is a page now. */
export function startPages(pageSource: PageSource): Promise<boolean> {
  source = pageSource
  onUserMove((entry) => {
    destination = entry
    stopLoading()
    void inTurn(followUser)
  })
  return inTurn(async () => {
    const page = await createFirstPage()
    if (!page) return false
    if (!page.options.tab) page.position = positionOf(here())
    show([page])
    return true
  })
}

/** The user may go on to another address while the first one loads. */
async function createFirstPage(): Promise<Page | undefined> {
  destination = undefined
  const { address } = here()
  // Links to the app itself may end in "#/".
  let page = parseAddress(address).path ? await createPage(address) : undefined
  if (!page && !destination) page = await createPage(source.entry)
  return destination ? createFirstPage() : page
}

// --- Navigation ------------------------------------------------------------------------------------------

interface Opening {
  address: string
  opened: Promise<boolean>
}

/** The page that was asked for last, while it is on its way. */
let opening: Opening | undefined

/**
 * Opens a page on top of the stack, with `from` only while that page is still on top. Answers whether it opened. A second
 * tap on the same link while it opens changes nothing; a tap on another one gives up what still loads.
 */
export function pushPage(address: string, from?: Page): Promise<boolean> {
  if (isLate(from)) return Promise.resolve(false)
  if (opening?.address === address) return opening.opened
  // The sign-in that a call asks for, from no page, gives way to a result that is about to show.
  if (from || opening) giveUpOpening()
  const opened = inTurn(async () => {
    if (isLate(from) || opening !== asked) return false
    if (isTab(address)) return openTab(address)
    const page = await createPage(address)
    if (!page) return false
    page.slides = true
    page.position = (topPage.value?.position ?? -1) + 1
    show([...stack.value, page])
    return true
  }).finally(() => {
    if (opening === asked) opening = undefined
  })
  const asked: Opening = { address, opened }
  opening = asked
  return opened
}

/** Who goes elsewhere waits for nothing that is still on its way, or was lost there. */
function giveUpOpening(): void {
  opening = undefined
  stopLoading()
}

/**
 * Puts a page in the place of the one on top, or of as many as `count` says. With `from`, only while that page is still
 * on top.
 */
export function replacePage(address: string, from?: Page, count = 1): Promise<boolean> {
  // It may end what began before the user's latest tap. So that comes first, unless it takes long.
  if (!isLate(from) && isOpeningSlowly.value) giveUpOpening()
  return inTurn(async () => {
    if (isLate(from)) return false
    if (isTab(address)) return openTab(address)
    const page = await createPage(address)
    if (!page) return false
    const replaced = stack.value.slice(-count)
    page.position = replaced[0]?.position ?? 0
    show(
      [...stack.value.slice(0, -count), page],
      visitedTabs.value.filter((tab) => !replaced.includes(tab)),
    )
    return true
  })
}

/**
 * Brings a page to the top that others have covered, with all that was written there. On the way back it is met once:
 * those others take its place in the browser's history.
 */
export function raisePage(page: Page): Promise<void> {
  return inTurn(async () => {
    const place = stack.value.indexOf(page)
    const above = stack.value.slice(place + 1)
    if (place < 0 || above.length === 0) return
    await moveTo(page.position)
    for (const other of above) {
      other.position = page.position
      page.position += 1
      writeEntry({ page: other.id, address: other.address, position: other.position })
    }
    show([...stack.value.filter((other) => other !== page), page])
  })
}

/** Shows a tab page and closes all that was pushed on the one before. With `from`, only while that page is still on top. */
export function showTab(address: string, from?: Page): Promise<boolean> {
  if (!isLate(from)) giveUpOpening()
  return inTurn(async () => !isLate(from) && openTab(address))
}

/**
 * For links that open the app. The browser passes over one whose address shows already, though it is meant anew. Only
 * what the user has begun there stays.
 */
export function followLink(address: string): void {
  const page = topPage.value
  if (address !== page?.address) {
    location.hash = address
  } else if (!page.isInUse()) {
    giveUpOpening()
    void replacePage(address)
  }
}

/** For what a link asks of a page once: neither a reload nor the way back asks it again. Opening the link anew does. */
export function dropField(page: Page, name: string): void {
  page.dropField(name)
  matchHistory()
}

/** Shows the page that the app opens with when its address names none. */
export function goHome(): Promise<boolean> {
  return showTab(source.entry)
}

/** Closes every page, the tab pages too, and opens one. */
export function relaunch(address: string): Promise<boolean> {
  giveUpOpening()
  return inTurn(async () => {
    const page = await createPage(address)
    if (page) show([page], [])
    return page !== undefined
  })
}

/**
 * Goes back, at most to the first page. An open sheet or dialog is closed instead. With `from`, only while that
 * page is still on top.
 */
export function navigateBack(pages = 1, from?: Page): Promise<void> {
  if (!isLate(from)) giveUpOpening()
  return inTurn(async () => {
    // Whoever closes a sheet and goes back in one breath means the page.
    await nextTick()
    if (isLate(from) || closeTopLayer()) return
    show(stack.value.slice(0, Math.max(1, stack.value.length - pages)))
  })
}

/** Closes all that lies above a page, with its sheets and dialogs. With `from`, only while that page is still on top. */
export function returnTo(page: Page, from?: Page): Promise<void> {
  if (!isLate(from)) giveUpOpening()
  return inTurn(async () => {
    const place = stack.value.indexOf(page)
    if (place >= 0 && !isLate(from)) show(stack.value.slice(0, place + 1))
  })
}

/** A page that waited for something has no say any more once another page covers it. */
function isLate(from: Page | undefined): boolean {
  return from !== undefined && from !== topPage.value
}

/** With fields the tab opens anew, also for the same link again. Who comes back to it finds it as he left it. */
async function openTab(address: string, isOnWayBack = false): Promise<boolean> {
  const { path } = parseAddress(address)
  const isMeantAnew = address.includes('?') && !isOnWayBack
  const known = visitedTabs.value.find((tab) => tab.options.path === path)
  const page = (!isMeantAnew && known) || (await createPage(address))
  if (!page?.options.tab) return false
  page.position = 0
  show(
    [page],
    visitedTabs.value.filter((tab) => tab === page || tab.options.path !== path),
  )
  return true
}

function isTab(address: string): boolean {
  return optionsOf(address)?.tab === true
}

function optionsOf(address: string): PageOptions | undefined {
  const { path } = parseAddress(address)
  return source.pages.find((page) => page.path === path)
}

/** A page takes so long to arrive that the user should see something happen. */
export const isOpeningSlowly = shallowRef(false)
const PATIENCE = 300

/** Gives up the page that is on its way, whoever asked for it. */
let stopLoading = () => {}

async function createPage(address: string): Promise<Page | undefined> {
  const options = optionsOf(address)
  if (!options) {
    source.onNotFound(address)
    return undefined
  }
  const timer = setTimeout(() => (isOpeningSlowly.value = true), PATIENCE)
  const stopped = new Promise<undefined>((resolve) => (stopLoading = () => resolve(undefined)))
  try {
    const view = await Promise.race([source.load(options), stopped])
    return view && new Page(address, options, view)
  } catch (error) {
    const mend = await Promise.race([source.onLoadFailed(error, address), stopped])
    await mend?.()
    return undefined
  } finally {
    clearTimeout(timer)
    isOpeningSlowly.value = false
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
    if (remaining.has(page)) continue
    if (page.isShown) tellFollowers(page, false)
    page.isShown = false
    void page.emit('unload')
  }
  if (covered && covered !== next.at(-1) && remaining.has(covered)) setShown(covered, false)
  stack.value = next
  visitedTabs.value = nextTabs
  const top = next.at(-1)
  if (top && top !== covered) setShown(top, isAppInFront)
}

function setShown(page: Page, isShown: boolean): void {
  if (page.isShown === isShown) return
  page.isShown = isShown
  tellFollowers(page, isShown)
  void page.emit(isShown ? 'show' : 'hide')
}

type PageFollower = (page: Page, isShown: boolean) => void

const followers: PageFollower[] = []

/** Hears of every page that shows, the present one included, and of every page that is left, before the page does. */
export function followPages(follower: PageFollower): void {
  followers.push(follower)
  if (topPage.value?.isShown) follower(topPage.value, true)
}

function tellFollowers(page: Page, isShown: boolean): void {
  for (const follower of followers) follower(page, isShown)
}

let isAppInFront = true

/** The app went to the background or came back: so did its page on top. */
export function setAppInFront(isInFront: boolean): void {
  isAppInFront = isInFront
  if (topPage.value) setShown(topPage.value, isInFront)
}

// --- Sheets and dialogs: going back closes the top one first ------------------------------------------------

export interface Layer {
  /** Without a page the layer lies over all of them. */
  page?: Page
  close(): void
}

let layers: readonly Layer[] = []

/** A layer over all pages comes first, also when a page has opened a sheet since: it covers that sheet. */
const topLayer = () =>
  layers.findLast(({ page }) => !page) ?? layers.findLast(({ page }) => page === topPage.value)

/** Tells the stack of an open sheet or dialog; the answer takes it off again. */
export function openLayer(layer: Layer): () => void {
  layers = [...layers, layer]
  matchHistory()
  return () => {
    layers = layers.filter((other) => other !== layer)
    matchHistory()
  }
}

function closeTopLayer(): boolean {
  const layer = topLayer()
  layer?.close()
  return layer !== undefined
}

// --- The browser's history -----------------------------------------------------------------------------------

let latest: Promise<unknown> = Promise.resolve()

/** Navigations run one at a time, in the order in which they were asked for. */
function inTurn<Result>(navigation: () => Promise<Result>): Promise<Result> {
  const run = latest.then(navigation)
  latest = run.catch(() => undefined)
  matchHistory()
  return run
}

/** Once the user is where he last asked to be. */
export const pagesSettled = () => inTurn(async () => {})

/** Brings the browser to the entry of the page on top, once all that was asked for is done. */
function matchHistory(): void {
  latest = latest
    .then(async () => {
      // Sheets come and go with the next rendering.
      await nextTick()
      const page = topPage.value
      // An entry without a page is the user's, who has just moved there.
      if (!page || destination || !here()) return
      const { id, address, position } = page
      const isOpen = topLayer() !== undefined
      if (isOpen && here().isGuard && here().page === id) return
      if (here().position > position) await moveTo(position)
      if (here().page !== id || here().address !== address) writeEntry({ page: id, address, position })
      if (isOpen) writeEntry({ page: id, address, position: position + 1, isGuard: true })
    })
    .catch(reportError)
}

/** Where the user has gone, until the app follows him there. */
let destination: Entry | undefined

/** Where the page lies that an entry belongs to. */
const positionOf = ({ position, isGuard }: Entry) => position - (isGuard ? 1 : 0)

async function followUser(): Promise<void> {
  const entry = destination
  if (!entry) return
  destination = undefined
  if (entry.page === topPage.value?.id) {
    if (!entry.isGuard) closeTopLayer()
    return
  }
  const known = stack.value.findIndex((page) => page.id === entry.page)
  if (known >= 0) return show(stack.value.slice(0, known + 1))
  // A link may have come before the app's first page: below it lies an entry that names none.
  const address = parseAddress(entry.address).path ? entry.address : source.entry
  if (isTab(address)) {
    await openTab(address, entry.page !== 0)
    return
  }
  // The same address again, from a bookmark or a link, means this page anew, not a second one above it.
  const top = topPage.value
  const isSameAgain = entry.page === 0 && address === top?.address
  if (isSameAgain && top.isInUse()) return
  // A move of the app that was under way may have led the browser back from there.
  const position = isSameAgain ? top.position : Math.min(positionOf(entry), here().position + 1)
  const page = await createPage(address)
  if (page) {
    page.position = position
    show([...stack.value.filter((below) => below.position < position), page])
  } else if (!destination && topPage.value) await moveTo(topPage.value.position)
}

/** Starts the app anew with a page on top; back leads to what was there before. Until then nothing goes on. */
export function restartAt(address: string): Promise<never> {
  writeEntry({ page: 0, address, position: topPage.value ? topPage.value.position + 1 : here().position })
  location.reload()
  return new Promise(() => {})
}

/**
 * Starts the app anew, as if it had just been opened: at an address, else at that of the link by which it was. Nothing of
 * before lies below it, and until then nothing goes on.
 */
export function startOver(address?: string): Promise<never> {
  giveUpOpening()
  return inTurn(async () => {
    await moveTo(0)
    const first = here().address
    const page = optionsOf(first)
    writeEntry({ page: 0, address: address ?? (page && !page.tab ? first : source.entry), position: 0 })
    location.reload()
    return new Promise<never>(() => {})
  })
}
