import { onBeforeUnmount } from 'vue'
import { navigationHere } from '@/app/navigation'
import { hideLoading, showLoading, showToast } from '@/platform/messages'
import { topPage, usePage, type Page } from '@/platform/pages'

export interface KitToastOptions {
  title?: string
  /** Milliseconds until the toast hides itself; 0: it stays. */
  duration?: number
  type?: 'text' | 'loading' | 'success' | 'fail' | 'info'
  /** Glyph above a plain text. */
  icon?: string
  iconSize?: number
  iconColor?: string
  loadingType?: 'dark' | 'light'
  /** The spinner stands above the text, or beside it. */
  loadingPosition?: 'top' | 'left'
  loadingSize?: 'large' | 'middle' | 'small'
  /** Called when the toast is hidden, not when another one replaces it. */
  complete?(): void
}

/** A toast replaces the one before it, a loading one too. */
export interface KitToast {
  /** Fails without a title. */
  showToast(options: KitToastOptions): KitToast
  /** Covers the page and takes its taps until it is hidden. */
  showLoading(options?: KitToastOptions): KitToast
  hideToast(): void
  hideLoading(): void
}

const platformToast: KitToast = {
  showToast({ title = '', duration, complete }) {
    // It can't stay, and tells nobody when it goes.
    const time = duration || 1500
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

/** Makes a toast the one of its page for as long as the component that draws it stands. */
export function usePageToast(toast: KitToast): void {
  const entry = { page: usePage(), toast }
  toasts = [...toasts, entry]
  onBeforeUnmount(() => (toasts = toasts.filter((other) => other !== entry)))
}

/** What the kit's components and the pages share. */
export const $k = {
  /** The home button of the kit's bars. */
  clickHomeIcon(): void {
    void navigationHere().switchTab('home')
  },

  /** The toast of the page on top; the platform's when that page has none. */
  get $Toast(): KitToast {
    return toasts.findLast(({ page }) => page === topPage.value)?.toast ?? platformToast
  },
}
