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
  latestPosition = entry.position
}

let latestPosition = -1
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
  // Where a site in a frame has left entries of its own, Safari may hand over the state of another entry.
  const known = state && new URL(`#${state.address}`, location.href).hash === location.hash ? state : null
  const entry = known ?? { page: 0, address: location.hash.slice(1), position: latestPosition + 1 }
  if (!known) history.replaceState(entry, '')
  latestPosition = entry.position
  return !known
}

/** After so long a move has come to nothing: browsers forget the oldest entries of a long history. */
const LONGEST_MOVE = 1000

/** Moves to an entry below or above, which takes its time. */
export function moveTo(position: number): Promise<void> {
  if (position === here().position) return Promise.resolve()
  return new Promise((resolve) => {
    const end = () => {
      clearTimeout(timer)
      journey = undefined
      resolve()
    }
    const timer = setTimeout(end, LONGEST_MOVE)
    journey = { position, end }
    travel(position)
  })
}

function travel(position: number): void {
  const steps = () => position - here().position
  // Sites shown in frames have entries of their own between the app's, which `history.go` would count.
  const current = 'navigation' in window ? navigation.currentEntry : null
  // Safari loses count in private tabs.
  const entry = current?.url === location.href && navigation.entries()[current.index + steps()]
  if (!entry) return history.go(steps())
  const { committed, finished } = navigation.traverseTo(entry.key)
  // Chromium sometimes refuses an entry that it has just named.
  Promise.all([committed, finished]).catch(() => journey && history.go(steps()))
}
