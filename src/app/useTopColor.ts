import { onBeforeUnmount, ref, watch } from 'vue'
import { onPageHide, onPageShow, onPageUnload } from '@/platform/pages'
import { setTopColor } from '@/platform/runtime'
import { useThemeStore } from '@/store/theme'

/** Colours the phone's top row while this view is shown. Elsewhere the row has the ground of pages. */
export function useTopColor(color: () => string): void {
  const theme = useThemeStore()
  const isShown = ref(true)
  const leave = () => (isShown.value = false)
  onPageShow(() => (isShown.value = true))
  onPageHide(leave)
  onPageUnload(leave)
  // At once: the page that shows next may have a colour of its own.
  watch(() => (isShown.value ? color() : theme.pageBackgroundColor), setTopColor, {
    immediate: true,
    flush: 'sync',
  })
  onBeforeUnmount(leave)
}
