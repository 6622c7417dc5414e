import { onBeforeUnmount } from 'vue'
import { navigationHere } from '@/app/routing/navigation'
import { hideLoading, showLoading, showToast } from '@/platform/messages'
import { topPage, usePage, type Page } from '@/platform/pages'

export interface KitToastOptions {
  title?: string
  /** In milliseconds; 0 keeps the toast until it is hidden. */
  duration?: number
  type?: 'text' | 'loading' | 'success' | 'fail' | 'info'
  /** The glyph above a plain text. */
  icon?: string
  iconSize?: number
  iconColor?: string
  loadingType?: 'dark' | 'light'
  /** Whether the spinner is above or beside the text. */
  loadingPosition?: 'top' | 'left'
  loadingSize?: 'large' | 'middle' | 'small'
  /** Called when the toast is hidden, but not when another one replaces it. */
  complete?(): void
}

/** A new toast replaces the current one, also a loading one. */
export interface KitToast {
  /** Throws without a title. */
  showToast(options: KitToastOptions): KitToast
  /** Covers the page and blocks its taps until it is hidden. */
  showLoading(options?: KitToastOptions): KitToast
  hideToast(): void
  hideLoading(): void
}

const platformToast: KitToast = {
  showToast({ title = '', duration, complete }) {
    // The platform's toasts always disappear, and don't report it.
    const time = duration || 1500
    hideLoading()
    showToast({ title, duration: time })
    if (complete) setTimeout(complete, time)
    return platformToast
  },
  showLoading(options) {
    showLoading(options?.title)
    return platformToast
  },
  hideToast: hideLoading,
  hideLoading,
}

let toasts: readonly { page: Page; toast: KitToast }[] = []

/** Registers the toast of a page while its component is mounted. */
export function usePageToast(toast: KitToast): void {
  const entry = { page: usePage(), toast }
  toasts = [...toasts, entry]
  onBeforeUnmount(() => (toasts = toasts.filter((other) => other !== entry)))
}

/** Functions that the kit's components and the pages share. */
export const $k = {
  /** The action of the home button in the kit's bars. */
  clickHomeIcon(): void {
    void navigationHere().switchTab('home')
  },

  /** The toast of the top page, or the platform's if the page has none. */
  get $Toast(): KitToast {
    return toasts.findLast(({ page }) => page === topPage.value)?.toast ?? platformToast
  },
}
