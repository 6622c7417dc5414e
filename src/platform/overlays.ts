import {
  getCurrentInstance,
  onMounted,
  shallowReactive,
  shallowRef,
  type ObjectDirective,
  type ShallowRef,
} from 'vue'
import { pageStack, type Page } from './pages'

interface Overlay {
  element: HTMLElement
  /** What the Escape key asks for. */
  close?(): void
}

/** What lies open over a page, or over the whole app. The latest is on top. */
const overlays = shallowReactive<Overlay[]>([])

/** Above the bars that pages draw themselves. */
const LOWEST = 2000

/**
 * Gives a sheet, dialog or mask the taps, keys and focus of its page, or of the app when it belongs to no page,
 * until the answer is called.
 */
export function openOverlay(element: HTMLElement, close?: () => void): () => void {
  const opener = document.activeElement
  const overlay = { element, close }
  overlays.push(overlay)
  element.style.zIndex = String(LOWEST + overlays.length)
  update()
  if (!element.contains(document.activeElement)) focus(element.querySelector('[tabindex="-1"]'))
  return () => {
    overlays.splice(overlays.indexOf(overlay), 1)
    update()
    // A text field would bring its keyboard back.
    if (!opener?.matches('input, textarea')) focus(opener)
  }
}

const releases = new WeakMap<HTMLElement, () => void>()

/** For an element that lies over the rest as long as it stands; the value is what the Escape key asks for. */
export const vOverlay: ObjectDirective<HTMLElement, (() => void) | undefined> = {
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

document.addEventListener('keydown', (event) => {
  if (event.key !== 'Escape' || event.isComposing) return
  const top = overlays.findLast(({ element }) => !element.closest('[inert]'))
  top?.close?.()
})

/** Taps on one spot that follow each other within this time, in milliseconds, are meant for the same thing. */
const DOUBLE_TAP = 300
const FINGER_WIDTH = 24

let lastTap: { event: MouseEvent; on?: Overlay | Page } | undefined

/*
 * The second of two quick taps isn't meant for the sheet, question or tab that came up under the finger, or what it
 * uncovered. Other pages take none while they slide in.
 */
document.addEventListener(
  'click',
  (event) => {
    // Keys click without a place, and who points with a mouse sees what comes up there.
    if (event.detail === 0 || event.pointerType === 'mouse') return
    const earlier = lastTap
    lastTap = { event, on: overlays.findLast(({ close }) => close) ?? pageStack()[0] }
    if (
      earlier &&
      earlier.on !== lastTap.on &&
      event.timeStamp - earlier.event.timeStamp < DOUBLE_TAP &&
      Math.hypot(event.clientX - earlier.event.clientX, event.clientY - earlier.event.clientY) < FINGER_WIDTH
    ) {
      event.preventDefault()
      event.stopPropagation()
      // Nor is a third one.
      lastTap.on = earlier.on
    }
  },
  { capture: true },
)
