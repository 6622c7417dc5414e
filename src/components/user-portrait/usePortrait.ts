import { computed, ref } from 'vue'
import { onPageShow } from '@/platform/pages'
import { useAppStore } from '@/store/app'

/** Returns the user's picture; undefined if there is none or it can't be loaded. */
export function usePortrait() {
  const store = useAppStore()
  const own = computed(() => (store.isLogin ? store.userInfo.data?.avatar : undefined))
  const missing = ref<string>()

  // The picture may have been missing only for a moment. The default one stays until it has loaded.
  onPageShow(() => {
    if (!missing.value) return
    const picture = new Image()
    picture.onload = () => (missing.value = undefined)
    picture.src = missing.value
  })

  return {
    portrait: computed(() => (own.value === missing.value ? undefined : own.value)),
    /** Called when the picture couldn't be loaded. */
    giveUp: () => void (missing.value = own.value),
  }
}
