import { onBeforeUnmount, ref, watch } from 'vue'
import { onPageLeave, onPageShow } from '@/platform/pages'
import { setTopColor } from '@/platform/runtime'
import { useThemeStore } from '@/store/theme'

/**
 * Sets the colour behind the phone's status bar while this component's page is shown. Other pages have the normal
 * background.
 */
export function useTopColor(color: () => string): void {
  const theme = useThemeStore()
  const isShown = ref(true)
  const leave = () => (isShown.value = false)
  onPageShow(() => (isShown.value = true))
  onPageLeave(leave)
  // Runs immediately, because the next page may set its own colour.
  watch(() => (isShown.value ? color() : theme.pageBackgroundColor), setTopColor, {
    immediate: true,
    flush: 'sync',
  })
  onBeforeUnmount(leave)
}
