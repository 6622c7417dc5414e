import { computed, nextTick, shallowRef, watch, type Component } from 'vue'
import { here, moveTo, onUserMove, writeEntry, type Entry } from './browserHistory'
import { Page, parseAddress, type PageOptions } from './page'

/*
 * The pages that the user can go back through: the current tab page, or the page that the app was opened with, and all
 * pages opened on top of it. Covered pages stay mounted; pages that are left are destroyed.
 *
 * These two lists are the truth, and the browser's history follows them. Each history entry stores the id of its page.
 * If the user goes to an entry whose page is no longer open, for example after a reload, its address is opened again.
 * Navigations run one at a time, in the order in which they were requested.
 */
const stack = shallowRef<readonly Page[]>([])
/** All tab pages that the user has opened. They stay mounted while another tab is shown. */
const visitedTabs = shallowRef<readonly Page[]>([])

export const mountedPages = computed(() => [...new Set([...visitedTabs.value, ...stack.value])])
export const topPage = computed(() => stack.value.at(-1))

export function pageStack(): readonly Page[] {
  return stack.value
}

export interface PageSource {
  pages: readonly PageOptions[]
  /** The address to open if the browser's address names no page. */
  entry: string
  /** `note` is that of the page which was open at the address before, for example before a reload. */
  load(page: PageOptions, note: string): Promise<Component>
  /** Shown instead of a page that throws while it is drawn. Emits "retry". */
  broken: Component
  onNotFound(address: string): void
  /** Returns a function that handles the failure. It isn't called if the user has moved on. */
  onLoadFailed(error: unknown, address: string): Promise<() => unknown>
}

let source: PageSource

export const brokenPage = () => source.broken

/** Opens the page that the browser's address names. Resolves with true if a page is open. */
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

/** The user may choose another address while the first page is loading. */
async function createFirstPage(): Promise<Page | undefined> {
  destination = undefined
  const { address, note } = here()
  // Links to the app itself may end in "#/".
  let page = parseAddress(address).path ? await createPage(address, note) : undefined
  if (!page && !destination) page = await createPage(source.entry)
  return destination ? createFirstPage() : page
}

// --- Navigation ------------------------------------------------------------------------------------------

interface Opening {
  address: string
  opened: Promise<boolean>
}

/** The page that was requested last, while it is loading. */
let opening: Opening | undefined

/**
 * Opens a page on top. Resolves with true if it opened. With `from`, does nothing unless that page is still on top. A
 * second tap on the same link changes nothing while the page is loading; a tap on another link cancels it.
 */
export function pushPage(address: string, from?: Page): Promise<boolean> {
  if (isLate(from)) return Promise.resolve(false)
  if (opening?.address === address) return opening.opened
  // Without `from`, a request needs the sign-in page. That must not cancel a result page that `replacePage` is loading:
  // then `opening` is empty.
  if (from || opening) cancelOpening()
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

/** Cancels the page that is still loading: the user has moved on. */
function cancelOpening(): void {
  opening = undefined
  stopLoading()
}

/** Replaces the page on top, or the top `count` pages. With `from`, does nothing unless that page is still on top. */
export function replacePage(address: string, from?: Page, count = 1): Promise<boolean> {
  // The user may have tapped a link while the action that ends here was running. That page opens first, unless it loads
  // slowly.
  if (!isLate(from) && isOpeningSlowly.value) cancelOpening()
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
 * Moves a covered page to the top, with its input. In the browser's history, the pages above it move down by one, so
 * that "back" shows it only once.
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
      writeEntry(entryOf(other))
    }
    show([...stack.value.filter((other) => other !== page), page])
  })
}

/**
 * Shows a tab page and closes all pages on top of the last one. With `from`, does nothing unless that page is still on
 * top.
 */
export function showTab(address: string, from?: Page): Promise<boolean> {
  if (!isLate(from)) cancelOpening()
  return inTurn(async () => !isLate(from) && openTab(address))
}

/**
 * Follows a link that opens the app. The browser ignores a link to the current address, so the page is replaced here,
 * unless the user has entered something.
 */
export function followLink(address: string): void {
  const page = topPage.value
  if (address !== page?.address) {
    location.hash = address
  } else if (!page.isInUse()) {
    cancelOpening()
    void replacePage(address)
  }
}

/** Removes a field from the page's address that must only be used once: a reload or "back" would use it again. */
export function dropField(page: Page, name: string): void {
  page.dropField(name)
  matchHistory()
}

/** Stores a text with pages. When a page opens again after a reload, `load` receives its note. */
export function keepNote(pages: readonly Page[], note: string): void {
  if (pages.every((page) => page.note.value === note)) return
  for (const page of pages) page.note.value = note
  matchHistory()
}

/** Shows the page that opens if an address names none. */
export function goHome(): Promise<boolean> {
  return showTab(source.entry)
}

/** Closes all pages, including the tab pages, and opens one. */
export function relaunch(address: string): Promise<boolean> {
  cancelOpening()
  return inTurn(async () => {
    const page = await createPage(address)
    if (page) show([page], [])
    return page !== undefined
  })
}

/**
 * Goes back by `pages`, at most to the first page. If a sheet or dialog is open, closes that instead. With `from`, does
 * nothing unless that page is still on top.
 */
export function navigateBack(pages = 1, from?: Page): Promise<void> {
  if (!isLate(from)) cancelOpening()
  return inTurn(async () => {
    // The caller may just have closed a sheet, which disappears with the next rendering. "Back" must then close the
    // page.
    await nextTick()
    if (isLate(from) || closeTopLayer()) return
    show(stack.value.slice(0, Math.max(1, stack.value.length - pages)))
  })
}

/**
 * Closes everything above a page, including its own sheets and dialogs. With `from`, does nothing unless that page is
 * still on top.
 */
export function returnTo(page: Page, from?: Page): Promise<void> {
  if (!isLate(from)) cancelOpening()
  return inTurn(async () => {
    const place = stack.value.indexOf(page)
    if (place >= 0 && !isLate(from)) show(stack.value.slice(0, place + 1))
  })
}

/** Returns true if another page has covered the page that called. */
function isLate(from: Page | undefined): boolean {
  return from !== undefined && from !== topPage.value
}

/** A link with fields opens the tab page again, also when it is the same link. Going back keeps the page as it was. */
async function openTab(address: string, isOnWayBack = false, note?: string): Promise<boolean> {
  const { path } = parseAddress(address)
  const mustReopen = address.includes('?') && !isOnWayBack
  const known = visitedTabs.value.find((tab) => tab.options.path === path)
  const page = (!mustReopen && known) || (await createPage(address, note))
  if (!page?.options.tab) return false
  page.position = 0
  // The tab pages share one entry in the browser's history, and its note.
  const [root] = stack.value
  if (root?.options.tab) page.note.value = root.note.value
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

/** True if a page takes so long to load that the user should see progress. */
export const isOpeningSlowly = shallowRef(false)
const PATIENCE = 300

/** Cancels the page that is loading, no matter who requested it. */
let stopLoading = () => {}

async function createPage(address: string, note = ''): Promise<Page | undefined> {
  const options = optionsOf(address)
  if (!options) {
    source.onNotFound(address)
    return undefined
  }
  const timer = setTimeout(() => (isOpeningSlowly.value = true), PATIENCE)
  const stopped = new Promise<undefined>((resolve) => (stopLoading = () => resolve(undefined)))
  try {
    const view = await Promise.race([source.load(options, note), stopped])
    return view && new Page(address, options, view, note)
  } catch (error) {
    const handleFailure = await Promise.race([source.onLoadFailed(error, address), stopped])
    await handleFailure?.()
    return undefined
  } finally {
    clearTimeout(timer)
    isOpeningSlowly.value = false
  }
}

/** The only function that changes the lists. Notifies the pages from the top down, the new top page last. */
function show(next: readonly Page[], tabs = visitedTabs.value): void {
  const before = mountedPages.value
  const covered = topPage.value
  const root = next[0]
  const nextTabs = root?.options.tab && !tabs.includes(root) ? [...tabs, root] : tabs
  const remaining = new Set([...nextTabs, ...next])
  for (const page of [...before].reverse()) {
    if (remaining.has(page)) continue
    if (page.isShown) tellFollowers(page, false)
    page.isShown = false
    void page.emit('unload')
  }
  if (covered && covered !== next.at(-1) && remaining.has(covered)) setShown(covered, false)
  stack.value = next
  visitedTabs.value = nextTabs
  const top = next.at(-1)
  if (top && top !== covered) setShown(top, isInFront)
}

function setShown(page: Page, isShown: boolean): void {
  if (page.isShown === isShown) return
  page.isShown = isShown
  tellFollowers(page, isShown)
  void page.emit(isShown ? 'show' : 'hide')
}

type PageFollower = (page: Page, isShown: boolean) => void

const followers: PageFollower[] = []

/**
 * Calls the follower whenever a page is shown or hidden, before the page itself is notified. Also calls it immediately
 * for the current page.
 */
export function followPages(follower: PageFollower): void {
  followers.push(follower)
  if (topPage.value?.isShown) follower(topPage.value, true)
}

function tellFollowers(page: Page, isShown: boolean): void {
  for (const follower of followers) follower(page, isShown)
}

let isInFront = true
export const isAppInFront = () => isInFront

/** When the app goes to the background, its top page is hidden, too. */
export function setAppInFront(isFront: boolean): void {
  isInFront = isFront
  if (topPage.value) setShown(topPage.value, isFront)
}

// --- Sheets and dialogs: "back" closes the top one first -----------------------------------------------------------

export interface Layer {
  /** Without a page, the layer covers the whole app. */
  page?: Page
  close(): void
}

let layers: readonly Layer[] = []

/** A layer over the whole app is always on top, even if a page has opened a sheet after it. */
const topLayer = () =>
  layers.findLast(({ page }) => !page) ?? layers.findLast(({ page }) => page === topPage.value)

/** Registers an open sheet or dialog. The returned function removes it. */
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

/** Runs navigations one at a time, in the order in which they were requested. */
function inTurn<Result>(navigation: () => Promise<Result>): Promise<Result> {
  const run = latest.then(navigation)
  latest = run.catch(() => undefined)
  matchHistory()
  return run
}

/** Resolves when all requested navigations are done. */
export const pagesSettled = () => inTurn(async () => {})

const entryOf = ({ id, address, position, note }: Page): Entry => ({
  page: id,
  address,
  position,
  note: note.value,
})

/** Moves the browser to the entry of the top page when all requested navigations are done. */
function matchHistory(): void {
  latest = latest
    .then(async () => {
      // Sheets open and close with the next rendering.
      await nextTick()
      const page = topPage.value
      if (!page || !here()) return
      // `followUser` runs next if the user has moved. But a link's page opens above this one, whose entry must be right.
      const isBelowLink = destination?.page === 0 && here().position >= page.position
      if (destination && !isBelowLink) return
      const entry = entryOf(page)
      const isOpen = topLayer() !== undefined
      if (isOpen && here().isGuard && here().page === page.id) return
      if (here().position > page.position) await moveTo(page.position)
      const { page: id, address, note } = here()
      if (id !== page.id || address !== page.address || note !== entry.note) writeEntry(entry)
      if (isOpen) writeEntry({ ...entry, position: page.position + 1, isGuard: true })
    })
    .catch(reportError)
}

/** From index.html, for pages without a title. */
const { title: appName } = document

/** Names the window after the page, once the browser is at its entry: it also shows this title in its list of entries. */
watch(
  () => topPage.value?.title,
  () => {
    latest = latest.then(() => void (document.title = topPage.value?.title || appName))
  },
)

/** The entry to which the user has gone, until the app has followed. */
let destination: Entry | undefined

/** The position of the page that an entry belongs to. */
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
  // A link may have opened the app above an entry that names no page.
  const address = parseAddress(entry.address).path ? entry.address : source.entry
  if (isTab(address)) {
    await openTab(address, entry.page !== 0, entry.note)
    return
  }
  // A link or bookmark with the current address replaces the page, rather than opening it twice.
  const top = topPage.value
  const isSameAgain = entry.page === 0 && address === top?.address
  if (isSameAgain && top.isInUse()) return
  // Meanwhile the app itself may have moved the browser back. Then the entry's position is too high.
  const position = isSameAgain ? top.position : Math.min(positionOf(entry), here().position + 1)
  const page = await createPage(address, entry.note)
  if (page) {
    page.position = position
    show([...stack.value.filter((below) => below.position < position), page])
  } else if (!destination && topPage.value) await moveTo(topPage.value.position)
}

/**
 * Restarts the app with the current page, or with another one on top; "back" leads to the earlier pages. Never resolves,
 * so that callers stop.
 */
export function restartAt(address?: string): Promise<never> {
  const below = topPage.value
  const position = below ? below.position + 1 : here().position
  if (address) writeEntry({ page: 0, address, position, note: below?.note.value })
  location.reload()
  return new Promise(() => {})
}

/**
 * Restarts the app as if it had just been opened: with a single page, at `address` or else at the link that opened the
 * app. Never resolves, so that callers stop.
 */
export function startOver(address?: string): Promise<never> {
  cancelOpening()
  return inTurn(async () => {
    await moveTo(0)
    const first = here().address
    const page = optionsOf(first)
    writeEntry({ page: 0, address: address ?? (page && !page.tab ? first : source.entry), position: 0 })
    location.reload()
    return new Promise<never>(() => {})
  })
}
