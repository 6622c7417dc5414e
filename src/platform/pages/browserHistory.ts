/** The state that the app stores with each entry of the browser's history. */
export interface Entry {
  page: number
  /** As the app wrote it. Browsers may encode it differently. */
  address: string
  /** The distance from the app's first entry. */
  position: number
  /** An extra entry above that of the page. "Back" removes it to close a sheet. */
  isGuard?: true
  /** The note of the page. */
  note?: string
}

/** The current entry. */
export const here = () => history.state as Entry

/** Replaces the current entry or, if the new position is higher, adds an entry above it. */
export function writeEntry(entry: Entry): void {
  const isNew = entry.position > here().position
  history[isNew ? 'pushState' : 'replaceState'](entry, '', `#${entry.address}`)
  remember(entry)
}

/** All entries that were read or written since the app started, by position. */
const entries: (Entry | undefined)[] = []
let latestPosition = -1
/** The length of the browser's history at that time, including entries of sites in frames. */
let latestLength = 0

function remember(entry: Entry): void {
  entries[entry.position] = entry
  latestPosition = entry.position
  latestLength = history.length
}

let move: { position: number; end(): void } | undefined

/**
 * Calls the listener after every navigation that the app didn't start: the browser's buttons, or an address that was
 * typed. While the app itself is moving to another entry, only typed addresses count.
 */
export function onUserMove(listener: (entry: Entry) => void): void {
  nameEntry()
  addEventListener('popstate', () => {
    const isNew = nameEntry()
    if (isNew || !move) listener(here())
    else if (move.position === latestPosition) move.end()
  })
}

/**
 * Adds a state to an entry that has none, because the user typed an address or followed a link. Returns true for such an
 * entry.
 */
function nameEntry(): boolean {
  const state = history.state as Entry | null
  // After a site in a frame has added entries, Safari may return the state of the entry above.
  const known = state && [state, ...entries.slice(0, state.position).reverse()].find(isShown)
  const entry = known ?? { page: 0, address: location.hash.slice(1), position: latestPosition + 1 }
  if (entry !== state) history.replaceState(entry, '')
  remember(entry)
  return !known
}

/** Compares addresses as the browser writes them. */
const isShown = (entry?: Entry) =>
  entry !== undefined && new URL(`#${entry.address}`, location.href).hash === location.hash

/** In milliseconds. After this time a move has failed: browsers drop the oldest entries of a long history. */
const LONGEST_MOVE = 1000
/** The same for an entry that the browser has found. On a busy phone it may take seconds to get there. */
const LONGEST_SURE_MOVE = 10_000
/** In milliseconds. After this time a move has ended at an entry of a site in a frame, which fires no event. */
const LONGEST_STEP = 150

/** Moves the browser to an entry below or above. Resolves when it is there. */
export function moveTo(position: number): Promise<void> {
  return new Promise((resolve) => {
    let timer: ReturnType<typeof setTimeout> | undefined
    const end = () => {
      clearTimeout(timer)
      move = undefined
      resolve()
    }
    const go = (entriesOfSites: number, isRefused = false) => {
      clearTimeout(timer)
      const steps = position - here().position
      if (steps === 0) return end()
      const entry = isRefused ? undefined : entryAt(steps)
      if (entry) {
        const { committed, finished } = navigation.traverseTo(entry.key)
        // Chromium sometimes refuses an entry that it has just listed.
        Promise.all([committed, finished]).catch(() => move?.end === end && go(0, true))
        timer = setTimeout(end, LONGEST_SURE_MOVE)
      } else {
        history.go(steps)
        timer =
          entriesOfSites > 0
            ? setTimeout(go, LONGEST_STEP, entriesOfSites - 1)
            : setTimeout(end, LONGEST_MOVE)
      }
    }
    move = { position, end }
    go(history.length - latestLength)
  })
}

/** Returns an entry, if the browser can identify it. `history.go` also counts entries of sites in frames. */
function entryAt(steps: number): NavigationHistoryEntry | undefined {
  const current = 'navigation' in window ? navigation.currentEntry : null
  // In private tabs, Safari's `navigation` may be at the wrong index.
  return current?.url === location.href ? navigation.entries()[current.index + steps] : undefined
}
