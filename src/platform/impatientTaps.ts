import { shallowRef, watch } from 'vue'
import { latestSheet } from './overlays'
import { topPage, type Page } from './pages'

/*
 * Ignores taps that were meant for what was there before. When a user taps the same spot again while a page, sheet or
 * question opens or closes, the second tap would hit whatever is now under their finger. It counts only after the user
 * has had time to see the new view. Taps on other spots, mouse clicks, keys and screen readers always count.
 */

interface View {
  page?: Page
  sheet?: HTMLElement
  /** The time when the view was first drawn; infinite before. */
  seenSince: number
}

/** What the user sees now. A new object for each change. */
export const view = shallowRef<View>({ seenSince: 0 })

watch([topPage, latestSheet], ([page, sheet]) => {
  const next: View = { page, sheet, seenSince: Infinity }
  view.value = next
  // The second frame starts when the first one has been drawn.
  requestAnimationFrame(() => requestAnimationFrame(() => (next.seenSince = performance.now())))
})

/** The times at which elements were added later, such as the rows of a list that has loaded. */
const additions = new WeakMap<EventTarget, number>()
const watcher = new MutationObserver((changes) => {
  for (const element of changes.flatMap(({ addedNodes }) => [...addedNodes]))
    additions.set(element, performance.now())
})

/**
 * The time, in milliseconds, that a user needs to see something new before they can mean to tap it. Transitions take up to
 * half of it. The arrow back (`way-back`) needs less: users tap it several times to go back several pages.
 */
const TIME_TO_SEE = 500
const timeToSee = (target: Element) => (target.closest('.way-back') ? 250 : TIME_TO_SEE)

/** In CSS pixels: two taps that are closer than this are on the same spot. */
const FINGER_WIDTH = 24

let lastTap: { place: MouseEvent; view: View } | undefined

/** Returns true if the tap repeats the last one on the same spot, and the user can't have seen yet what is there now. */
export function isImpatient(tap: UIEvent, { clientX, clientY }: MouseEvent | Touch): boolean {
  const { page, sheet, seenSince } = view.value
  if (!lastTap || (lastTap.view.page === page && lastTap.view.sheet === sheet)) return false
  const { place } = lastTap
  if (Math.hypot(clientX - place.clientX, clientY - place.clientY) >= FINGER_WIDTH) return false
  const times = tap.composedPath().map((element) => additions.get(element) ?? 0)
  return tap.timeStamp - Math.max(seenSince, ...times) < timeToSee(tap.target as Element)
}

let pointer = ''
document.addEventListener('pointerdown', ({ pointerType }) => (pointer = pointerType), { capture: true })

document.addEventListener(
  'click',
  (event) => {
    // Clicks by keys and screen readers have no `detail`. With a mouse, the user sees what appears below the pointer.
    if (event.detail === 0 || pointer === 'mouse') return
    if (isImpatient(event, event)) {
      event.preventDefault()
      event.stopPropagation()
      return
    }
    lastTap = { place: event, view: view.value }
    watcher.observe(document.body, { childList: true, subtree: true })
  },
  { capture: true },
)
