import { shallowReactive, shallowRef } from 'vue'
import { openLayer } from './pages'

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
  /** Empty: the default colour. */
  confirmColor?: string
}

export type ModalAnswer = 'confirm' | 'cancel'

export interface OpenModal extends ModalOptions {
  answer(answer: ModalAnswer): void
}

export const toastText = shallowRef('')
export const loadingText = shallowRef<string>()
export const openModals = shallowReactive<OpenModal[]>([])

let toastTimer: ReturnType<typeof setTimeout> | undefined

/** A toast replaces the one before it and the loading indicator. */
export function showToast({ title, duration = 2000 }: ToastOptions): void {
  hideLoading()
  // A page may repeat what an open dialog says already.
  if (openModals.some(({ content }) => content === title)) return
  clearTimeout(toastTimer)
  toastText.value = title
  toastTimer = setTimeout(() => (toastText.value = ''), duration)
}

/** Covers the app until `hideLoading`, so that nothing is sent twice. */
export function showLoading(title = ''): void {
  toastText.value = ''
  loadingText.value = title
}

export function hideLoading(): void {
  loadingText.value = undefined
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
