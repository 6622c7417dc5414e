/** What an entry of the browser's history remembers. */
export interface Entry {
  page: number
  /** As given; browsers encode what they show. */
  address: string
  /** How far it lies from the app's first entry. */
  position: number
  /** An entry above the page's own, for the way back to take off when it closes a sheet. */
  isGuard?: true
}

/** The entry that the browser is at. */
export const here = () => history.state as Entry

/** Puts an entry in the place of the one here, or, when its position is higher, above it. */
export function writeEntry(entry: Entry): void {
  const isNew = entry.position > here().position
  history[isNew ? 'pushState' : 'replaceState'](entry, '', `#${entry.address}`)
  remember(entry)
}

/** The entries that were met or written since the app started, each at its position. */
const entries: (Entry | undefined)[] = []
let latestPosition = -1
/** How many entries the browser's history had then, those of sites in frames included. */
let latestLength = 0

function remember(entry: Entry): void {
  entries[entry.position] = entry
  latestPosition = entry.position
  latestLength = history.length
}

let journey: { position: number; end(): void } | undefined

/**
 * Tells of every move that the app didn't make, and where it led: with the browser's buttons, or to an address that was
 * typed. While the app is on its way to another entry it gets there all the same, and only an address counts.
 */
export function onUserMove(listener: (entry: Entry) => void): void {
  nameEntry()
  addEventListener('popstate', () => {
    const isNew = nameEntry()
    if (isNew || !journey) listener(here())
    else if (journey.position === latestPosition) journey.end()
  })
}

/** An address that was typed, or led to the app, has an entry that the app knows nothing of. Answers whether it is one. */
function nameEntry(): boolean {
  const state = history.state as Entry | null
  // Where a site in a frame has left entries of its own, Safari may hand over the state of the entry above.
  const known = state && [state, ...entries.slice(0, state.position).reverse()].find(isShown)
  const entry = known ?? { page: 0, address: location.hash.slice(1), position: latestPosition + 1 }
  if (entry !== state) history.replaceState(entry, '')
  remember(entry)
  return !known
}

/** Compares in the browser's spelling. */
const isShown = (entry?: Entry) =>
  entry !== undefined && new URL(`#${entry.address}`, location.href).hash === location.hash

/** After so long a move has come to nothing: browsers forget the oldest entries of a long history. */
const LONGEST_MOVE = 1000
/** After so long a move has ended at an entry of a site in a frame, of which nobody tells. */
const LONGEST_STEP = 150

/** Moves to an entry below or above, which takes its time. */
export function moveTo(position: number): Promise<void> {
  return new Promise((resolve) => {
    let timer: ReturnType<typeof setTimeout> | undefined
    const end = () => {
      clearTimeout(timer)
      journey = undefined
      resolve()
    }
    const go = (entriesOfSites: number) => {
      if (position === here().position) return end()
      const isSure = travel(position)
      timer =
        isSure || entriesOfSites <= 0
          ? setTimeout(end, LONGEST_MOVE)
          : setTimeout(go, LONGEST_STEP, entriesOfSites - 1)
    }
    journey = { position, end }
    go(history.length - latestLength)
  })
}

/** Answers whether the browser knows which entry is meant. `history.go` also counts those of sites in frames. */
function travel(position: number): boolean {
  const steps = () => position - here().position
  const current = 'navigation' in window ? navigation.currentEntry : null
  // Safari loses count in private tabs.
  const entry = current?.url === location.href && navigation.entries()[current.index + steps()]
  if (!entry) {
    history.go(steps())
    return false
  }
  const { committed, finished } = navigation.traverseTo(entry.key)
  // Chromium sometimes refuses an entry that it has just named.
  Promise.all([committed, finished]).catch(() => journey && history.go(steps()))
  return true
}
