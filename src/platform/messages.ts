import { computed, shallowReactive, shallowRef } from 'vue'
import { openLayer, topPage, type Page } from './pages'

export interface ToastOptions {
  title: string
  /** Milliseconds. */
  duration?: number
}

export interface ModalOptions {
  title?: string
  content?: string
  showCancel?: boolean
  cancelText?: string
  confirmText?: string
  /** The class of a theme, when the question is about something with colours of its own. */
  theme?: string
}

export type ModalAnswer = 'confirm' | 'cancel'

export interface OpenModal extends ModalOptions {
  answer(answer: ModalAnswer): void
}

export const toastText = shallowRef('')
export const openModals = shallowReactive<OpenModal[]>([])

const loading = shallowRef<{ text: string; page: Page | undefined }>()
/** Who has left the page that waits isn't held up on another one. */
export const loadingText = computed(() =>
  loading.value?.page === topPage.value ? loading.value?.text : undefined,
)

/** Where the page that shows complains of something in just these words. */
export function complaintOf(text: string): Element | undefined {
  return [...document.querySelectorAll('[role=alert], [role=alert] > *')].find(
    (place) =>
      place.textContent?.trim() === text &&
      place.getClientRects().length > 0 &&
      getComputedStyle(place).visibility === 'visible',
  )
}

/** Whether the user reads it already, in an open dialog or on the page. */
function isInSight(text: string): boolean {
  if (openModals.some(({ content }) => content === text)) return true
  const place = complaintOf(text)?.getBoundingClientRect()
  return place !== undefined && place.top >= 0 && place.bottom <= innerHeight
}

let toastTimer: ReturnType<typeof setTimeout> | undefined

/** A toast that something else follows by itself stays so long, or for its whole time where that is shorter. */
const READING_TIME = 3000
let readUntil = 0
let next: (() => void) | undefined

/** The user has read enough. What he does now is answered at once. */
function goOn(): void {
  next?.()
  readUntil = 0
}
for (const deed of ['pointerdown', 'click', 'keydown']) addEventListener(deed, goOn, true)

/** A toast replaces the loading indicator, and the one before it once that could be read. */
export function showToast({ title, duration = 2000 }: ToastOptions): void {
  hideLoading()
  if (isInSight(title)) return
  clearTimeout(toastTimer)
  next = () => putToast(title, duration)
  const pause = toastText.value && toastText.value !== title ? readUntil - performance.now() : 0
  if (pause > 0) toastTimer = setTimeout(next, pause)
  else next()
}

function putToast(title: string, duration: number): void {
  clearTimeout(toastTimer)
  next = undefined
  toastText.value = title
  readUntil = performance.now() + Math.min(duration, READING_TIME)
  toastTimer = setTimeout(() => (toastText.value = ''), duration)
  // What has failed may be about to say so in its own place.
  setTimeout(() => {
    if (toastText.value === title && isInSight(title)) toastText.value = ''
  })
}

/** Covers the page on top until `hideLoading`, so that nothing is sent twice. */
export function showLoading(title = ''): void {
  toastText.value = ''
  loading.value = { text: title, page: topPage.value }
}

export function hideLoading(): void {
  loading.value = undefined
}

/** Going back answers "cancel". */
export function showModal(options: ModalOptions): Promise<ModalAnswer> {
  return new Promise((resolve) => {
    const modal: OpenModal = {
      ...options,
      answer(answer) {
        openModals.splice(openModals.indexOf(modal), 1)
        closeLayer()
        resolve(answer)
      },
    }
    const closeLayer = openLayer(() => modal.answer('cancel'))
    openModals.push(modal)
  })
}
