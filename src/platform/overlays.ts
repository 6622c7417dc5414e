import {
  getCurrentInstance,
  onMounted,
  shallowReactive,
  shallowRef,
  watch,
  type ObjectDirective,
  type ShallowRef,
} from 'vue'
import { openLayer, topPage, type Layer, type Page } from './pages'

interface Overlay {
  element: HTMLElement
  /** How the Escape key and "back" close it. Loading masks have none. */
  layer?: Layer
}

/** What lies open over a page, or over the whole app. The latest is on top. */
const overlays = shallowReactive<Overlay[]>([])

/** Above the bars that pages draw themselves. */
const LOWEST = 2000

/**
 * Gives a sheet, dialog or mask the taps, keys and focus of its page, or of the app when it belongs to no page,
 * until the answer is called.
 */
export function openOverlay(element: HTMLElement, layer?: Layer): () => void {
  const opener = document.activeElement
  const closeLayer = layer && openLayer(layer)
  const overlay = { element, layer }
  overlays.push(overlay)
  element.style.zIndex = String(LOWEST + overlays.length)
  update()
  if (!element.contains(document.activeElement)) focus(element.querySelector('[tabindex="-1"]'))
  return () => {
    closeLayer?.()
    overlays.splice(overlays.indexOf(overlay), 1)
    update()
    // A text field would bring its keyboard back.
    if (!opener?.matches('input, textarea')) focus(opener)
  }
}

const releases = new WeakMap<HTMLElement, () => void>()

/** Registers the element as an overlay while it is mounted. The value says how it is closed. */
export const vOverlay: ObjectDirective<HTMLElement, Layer | undefined> = {
  mounted: (element, { value }) => void releases.set(element, openOverlay(element, value)),
  beforeUnmount: (element) => releases.get(element)?.(),
}

function focus(element: Element | null): void {
  if (element instanceof HTMLElement) element.focus({ preventScroll: true })
}

const frameOf = (element: Element) => element.closest('.page-frame')

/** Whether a sheet or dialog lies over the page that an element belongs to. */
export const isOverlaid = (element: Element) => topOverlay(frameOf(element)) !== undefined

/**
 * Where a component's sheets and messages are drawn: in the frame of its page, so that no part of the page covers or
 * cuts them, and a tap on them is none on what they belong to. Known once the component stands.
 */
export function useOverlayPlace(): Readonly<ShallowRef<Element | undefined>> {
  const place = shallowRef<Element>()
  const component = getCurrentInstance()
  onMounted(() => {
    const parent = (component?.vnode.el as Node | null)?.parentElement
    place.value = (parent && frameOf(parent)) ?? parent ?? undefined
  })
  return place
}

function topOverlay(frame: Element | null): Overlay | undefined {
  return (
    overlays.findLast(({ element }) => !frameOf(element)) ??
    overlays.findLast(({ element }) => frameOf(element) === frame)
  )
}

/** Only messages stay as they are: they are read out whatever lies over the page. */
function update(): void {
  const parts = document.querySelectorAll<HTMLElement>('.page-frame > :not([role=status])')
  for (const part of [...parts, ...overlays.map(({ element }) => element)]) {
    const top = topOverlay(frameOf(part))
    part.inert = top !== undefined && top.element !== part
  }
}

// A link may open a page below a question over the whole app.
watch(topPage, update, { flush: 'post' })

document.addEventListener('keydown', (event) => {
  if (event.key !== 'Escape' || event.isComposing) return
  const top = overlays.findLast(({ element }) => !element.closest('[inert]'))
  top?.layer?.close()
})

// --- Impatient taps -------------------------------------------------------------------------------------------

interface Scene {
  page?: Page
  /** The sheet, dialog or question that lies over it. Masks that wait for something take no taps. */
  overlay?: Overlay
  /** Not before its first picture is out. */
  seenSince: number
}

/** What the user has before him. */
export const scene = shallowRef<Scene>({ seenSince: 0 })

watch([topPage, () => overlays.findLast(({ layer }) => layer)], ([page, overlay]) => {
  const next: Scene = { page, overlay, seenSince: Infinity }
  scene.value = next
  // The second picture begins when the first one is out.
  requestAnimationFrame(() => requestAnimationFrame(() => (next.seenSince = performance.now())))
})

/** When parts of a scene came that took their time, such as a list. */
const arrivals = new WeakMap<EventTarget, number>()
const arriving = new MutationObserver((changes) => {
  for (const part of changes.flatMap(({ addedNodes }) => [...addedNodes]))
    arrivals.set(part, performance.now())
})

/**
 * So long, in milliseconds, something is before the user until he can mean it with a tap. Half of that time it may still
 * slide or fade in. The arrow back (`way-back`) he knows: it leads from page to page.
 */
const FIRST_SIGHT = 500
const sightOf = (target: Element) => (target.closest('.way-back') ? 250 : FIRST_SIGHT)

const FINGER_WIDTH = 24

let lastTap: { place: MouseEvent; scene: Scene } | undefined

/**
 * Who taps again on the same spot means what he saw there, not the page, sheet or question that has come up under his
 * finger since, nor what lay below one that went. They take such a tap only once he can have seen them.
 */
export function isHasty(tap: UIEvent, { clientX, clientY }: MouseEvent | Touch): boolean {
  const { page, overlay, seenSince } = scene.value
  if (!lastTap || (lastTap.scene.page === page && lastTap.scene.overlay === overlay)) return false
  const { place } = lastTap
  if (Math.hypot(clientX - place.clientX, clientY - place.clientY) >= FINGER_WIDTH) return false
  const times = tap.composedPath().map((part) => arrivals.get(part) ?? 0)
  return tap.timeStamp - Math.max(seenSince, ...times) < sightOf(tap.target as Element)
}

let pointer = ''
document.addEventListener('pointerdown', ({ pointerType }) => (pointer = pointerType), { capture: true })

document.addEventListener(
  'click',
  (event) => {
    // Keys and screen readers click without a finger, and who points with a mouse sees what comes up there.
    if (event.detail === 0 || pointer === 'mouse') return
    if (isHasty(event, event)) {
      event.preventDefault()
      event.stopPropagation()
      return
    }
    lastTap = { place: event, scene: scene.value }
    arriving.observe(document.body, { childList: true, subtree: true })
  },
  { capture: true },
)
