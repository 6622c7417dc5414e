import {
  getCurrentInstance,
  onMounted,
  shallowReactive,
  shallowRef,
  watch,
  type ObjectDirective,
  type ShallowRef,
} from 'vue'
import { focusedElement, keepPlace } from './focus'
import { openLayer, topPage, type Layer } from './pages'

interface Overlay {
  element: HTMLElement
  /** How the Escape key and "back" close it. Loading masks have none. */
  layer?: Layer
}

/** All open overlays, of single pages and of the whole app, in the order in which they opened. */
const overlays = shallowReactive<Overlay[]>([])

/** The lowest `z-index`: above the bars that pages draw themselves. */
const LOWEST = 2000

/**
 * Registers a sheet, dialog or mask that has opened, and moves the focus to it. Until the returned function is called,
 * everything below it ignores taps and keys.
 */
export function openOverlay(element: HTMLElement, layer?: Layer): () => void {
  const opener = focusedElement()
  // Focusing a text field would open the keyboard.
  const hasOpener = opener instanceof HTMLElement && !opener.matches('input, textarea')
  const returnFocus = hasOpener ? keepPlace(opener) : undefined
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
    returnFocus?.()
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

/** Returns true if a sheet, dialog or mask covers the element's page. */
export const isOverlaid = (element: Element) => topOverlay(frameOf(element)) !== undefined

/** The sheet, dialog or question that opened last, on any page. Loading masks don't count. */
export const latestSheet = () => overlays.findLast(({ layer }) => layer)?.element

/**
 * The element in which a component draws its sheets and messages: the frame of its page. There no part of the page covers
 * or clips them, and clicks on them don't bubble to the component. Undefined until the component is mounted.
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

/** Makes everything below the top overlay inert, except messages: screen readers must still read them out. */
function update(): void {
  const parts = document.querySelectorAll<HTMLElement>('.page-frame > :not([role=status])')
  for (const part of [...parts, ...overlays.map(({ element }) => element)]) {
    const top = topOverlay(frameOf(part))
    part.inert = top !== undefined && top.element !== part
  }
}

// A link may open a new page below a question that covers the whole app.
watch(topPage, update, { flush: 'post' })

document.addEventListener('keydown', (event) => {
  if (event.key !== 'Escape' || event.isComposing) return
  const top = overlays.findLast(({ element }) => !element.closest('[inert]'))
  top?.layer?.close()
})
