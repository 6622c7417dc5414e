import { showToast, type ToastOptions } from '@/platform/messages'
import { switchTab } from '@/platform/pages'

/** What the kit's components and the pages share. */
export const $k = {
  /** The home button of the kit's bars. */
  clickHomeIcon(): void {
    void switchTab('/pages/tabbar/home/home')
  },

  $Toast: {
    showToast: (options: ToastOptions) => showToast(options),
  },
}
