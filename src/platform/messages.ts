import { computed, shallowReactive, shallowRef } from 'vue'
import { topPage, type Page } from './pages'

export interface ToastOptions {
  title: string
  /** Milliseconds. */
  duration?: number
}

interface Toast {
  text: string
  /** It had its time, and stays only beside others. */
  isOver: boolean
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

/** In their order. */
export const toasts = shallowRef<readonly Toast[]>([])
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

/** Those that stood when the user last did something: he has read them, and wants to know what came of that. */
let read: readonly Toast[] = []
for (const deed of ['click', 'keydown']) addEventListener(deed, () => (read = toasts.value), true)

function drop(old: readonly Toast[]): void {
  const left = toasts.value.filter((toast) => !old.includes(toast))
  toasts.value = left.every(({ isOver }) => isOver) ? [] : left
}

/**
 * A toast takes the place of the loading indicator, and of what was read before. Those that follow each other by themselves
 * stand together, and go together: a failure to show the list anew doesn't read as one of what was done before.
 */
export function showToast({ title, duration = 2000 }: ToastOptions): void {
  hideLoading()
  if (isInSight(title)) return
  drop(read)
  hideToast(title)
  const toast = { text: title, isOver: false }
  toasts.value = [...toasts.value, toast]
  setTimeout(() => {
    toast.isOver = true
    drop([])
  }, duration * toasts.value.length)
  // What has failed may be about to say so in its own place.
  setTimeout(() => isInSight(title) && drop([toast]))
}

export function hideToast(title: string): void {
  drop(toasts.value.filter(({ text }) => text === title))
}

/** Covers the page on top until `hideLoading`, so that nothing is sent twice. */
export function showLoading(title = ''): void {
  drop(read)
  loading.value = { text: title, page: topPage.value }
}

export function hideLoading(): void {
  loading.value = undefined
}

/** Going back answers "cancel". */
export function showModal(options: ModalOptions): Promise<ModalAnswer> {
  drop(read)
  return new Promise((resolve) => {
    const modal: OpenModal = {
      ...options,
      answer(answer) {
        openModals.splice(openModals.indexOf(modal), 1)
        resolve(answer)
      },
    }
    openModals.push(modal)
  })
}
