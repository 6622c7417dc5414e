import { computed, shallowReactive, shallowRef } from 'vue'
import { topPage, type Page } from './pages'

export interface ToastOptions {
  title: string
  /** In milliseconds. */
  duration?: number
}

interface Toast {
  text: string
  /** Its time is over. It only stays because others are still shown. */
  isOver: boolean
}

export interface ModalOptions {
  title?: string
  content?: string
  showCancel?: boolean
  cancelText?: string
  confirmText?: string
  /** The CSS class of a theme, for a question with its own colours. */
  theme?: string
  /** The page that asks. While the user is on another one, the question is hidden. */
  page?: Page
}

export type ModalAnswer = 'confirm' | 'cancel'

export interface OpenModal extends ModalOptions {
  answer(answer: ModalAnswer): void
}

/** The messages that are shown, in their order. */
export const toasts = shallowRef<readonly Toast[]>([])
const openModals = shallowReactive<OpenModal[]>([])
export const shownModals = computed(() => openModals.filter(({ page }) => !page || page === topPage.value))

const loading = shallowRef<{ text: string; page: Page | undefined }>()
/** The mask only covers the page that was on top when it was requested. */
export const loadingText = computed(() =>
  loading.value?.page === topPage.value ? loading.value?.text : undefined,
)

/** Returns the element of the current page that already shows this text as an error. */
export function complaintOf(text: string): Element | undefined {
  return [...document.querySelectorAll('[role=alert], [role=alert] > *')].find(
    (place) =>
      place.textContent?.trim() === text &&
      place.getClientRects().length > 0 &&
      getComputedStyle(place).visibility === 'visible',
  )
}

/** Returns true if the text is already visible in an open dialog or on the page. */
function isInSight(text: string): boolean {
  if (shownModals.value.some(({ content }) => content === text)) return true
  const place = complaintOf(text)?.getBoundingClientRect()
  return place !== undefined && place.top >= 0 && place.bottom <= innerHeight
}

/** The messages that were shown when the user last tapped or typed. They count as read. */
let read: readonly Toast[] = []
for (const deed of ['click', 'keydown']) addEventListener(deed, () => (read = toasts.value), true)

function drop(old: readonly Toast[]): void {
  const left = toasts.value.filter((toast) => !old.includes(toast))
  toasts.value = left.every(({ isOver }) => isOver) ? [] : left
}

/**
 * Shows a message. It replaces all messages that were there before the user's last action. Messages that follow each other
 * without an action stay together, so that each can be read. A loading mask stays: the message may be about something else.
 */
export function showToast({ title, duration = 2000 }: ToastOptions): void {
  if (isInSight(title)) return
  drop(read)
  hideToast(title)
  const toast = { text: title, isOver: false }
  toasts.value = [...toasts.value, toast]
  setTimeout(() => {
    toast.isOver = true
    drop([])
  }, duration * toasts.value.length)
  // A form or list may show the same text in its own place after the next rendering.
  setTimeout(() => isInSight(title) && drop([toast]))
}

export function hideToast(title: string): void {
  drop(toasts.value.filter(({ text }) => text === title))
}

/** A text that only screen readers get. */
export const announcement = shallowRef('')

/** In milliseconds. Later, users who explore the page must not find the text any more. */
const READING_TIME = 1000

/** Tells users of screen readers what others see, such as a new card in a list. */
export function announce(text: string): void {
  announcement.value = text
  setTimeout(() => {
    if (announcement.value === text) announcement.value = ''
  }, READING_TIME)
}

/** Covers the current page until `hideLoading`, so that nothing is sent twice. */
export function showLoading(title = ''): void {
  drop(read)
  loading.value = { text: title, page: topPage.value }
}

export function hideLoading(): void {
  loading.value = undefined
}

/** Going back answers "cancel", and so does closing the page that asks. */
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
    options.page?.on('unload', () => openModals.includes(modal) && modal.answer('cancel'))
  })
}
