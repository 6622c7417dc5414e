/** True after a tap, false after a key. After taps, elements that a script focuses have no focus ring. */
const setTapping = (isTapping: boolean) => document.documentElement.classList.toggle('tapping', isTapping)
addEventListener('pointerdown', () => setTapping(true), { capture: true })
addEventListener('keydown', () => setTapping(false), { capture: true })

/**
 * iPhones don't focus a button that is tapped. Sheets and pages return the focus to the element that had it, so it is
 * set here.
 */
addEventListener(
  'click',
  ({ target, isTrusted }) => {
    const control = target instanceof Element && target.closest<HTMLElement>('button, a, [tabindex="0"]')
    if (isTrusted && control && !control.contains(document.activeElement))
      control.focus({ preventScroll: true })
  },
  { capture: true },
)

/** The element that had the focus last, followed by all its ancestors. */
let trail: Element[] = []

function trailOf(element: Element): Element[] {
  const parts: Element[] = []
  for (let part: Element | null = element; part; part = part.parentElement) parts.push(part)
  return parts
}

addEventListener('focusin', ({ target }) => (trail = trailOf(target as Element)))

/** The focused element, or the button that has lost the focus because it is disabled during its request. */
export const focusedElement = () =>
  document.activeElement === document.body ? trail[0] : document.activeElement

/** Returns a function that gives the focus back to this element, even if the element is disabled or removed by then. */
export function keepPlace(element: HTMLElement): () => void {
  const place = trailOf(element)
  return () => {
    trail = place
    element.focus({ preventScroll: true })
  }
}

const isLeft = (part: Element) => !part.isConnected || part.closest('[inert]') !== null

const ROWS = 'article, li, section:not(.page-frame)'

/**
 * When the focused element is removed, for example with its row, the focus moves to the row before it, or to what
 * contained it. A button that was disabled until its request was answered gets the focus back.
 */
new MutationObserver((changes) => {
  const [last] = trail
  if (document.activeElement !== document.body || !last) return
  if (!isLeft(last)) {
    const isBack = changes.some(
      ({ attributeName, target }) => attributeName === 'disabled' && target === last,
    )
    if (isBack && last instanceof HTMLButtonElement) last.focus({ preventScroll: true })
    return
  }
  const isTaken = (node: Node) => node.contains(last)
  const before = changes.find(({ removedNodes }) => [...removedNodes].some(isTaken))?.previousSibling
  const row = before instanceof Element && before.matches(ROWS) && !isLeft(before) ? before : undefined
  const rest = row ?? trail.find((part) => !isLeft(part))?.closest(`${ROWS}, ul, [role=dialog], [role=group]`)
  trail = []
  // Screen readers would read out everything in a section.
  const heading = rest?.matches('section') && rest.querySelector('h2')
  // The home has no title, but sections with headings.
  const target = heading || (rest ?? document.querySelector('.page-frame:not([inert]) :is(h1, h2)'))
  if (!(target instanceof HTMLElement)) return
  target.tabIndex = -1
  target.focus({ preventScroll: true })
}).observe(document.body, { attributeFilter: ['disabled', 'inert'], childList: true, subtree: true })
