import { computed, ref } from 'vue'
import { useAppStore } from '@/store/app'

/** The user's picture, while he has one that can be loaded. */
export function usePortrait() {
  const store = useAppStore()
  const own = computed(() => (store.isLogin ? store.userInfo.data?.avatar : undefined))
  const missing = ref<string>()

  return {
    portrait: computed(() => (own.value === missing.value ? undefined : own.value)),
    /** For the picture that couldn't be loaded. */
    giveUp: () => void (missing.value = own.value),
  }
}
