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

addEventListener('focusin', ({ target }) => {
  trail = []
  for (let part = target as Element | null; part; part = part.parentElement) trail.push(part)
})

const isLeft = (part: Element) => !part.isConnected || part.closest('[inert]') !== null

const ROWS = 'article, li, section:not(.page-frame)'

/**
 * When the focused element is removed, for example with its row, the focus moves to the row before it, or to what
 * contained it.
 */
new MutationObserver((changes) => {
  if (document.activeElement !== document.body || trail.length === 0 || !isLeft(trail[0]!)) return
  const isTaken = (node: Node) => node.contains(trail[0]!)
  const before = changes.find(({ removedNodes }) => [...removedNodes].some(isTaken))?.previousSibling
  const row = before instanceof Element && before.matches(ROWS) && !isLeft(before) ? before : undefined
  const rest = row ?? trail.find((part) => !isLeft(part))?.closest(`${ROWS}, ul, [role=dialog]`)
  trail = []
  const target = rest ?? document.querySelector('.page-frame:not([inert]) h1')
  if (!(target instanceof HTMLElement)) return
  target.tabIndex = -1
  target.focus({ preventScroll: true })
}).observe(document.body, { attributeFilter: ['inert'], childList: true, subtree: true })
