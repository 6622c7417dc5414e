import { ref } from 'vue'

/** Whether a wheel of a picker is still turning. */
export function usePicker() {
  const scrolling = ref(false)
  return {
    scrolling,
    onPickstart: () => (scrolling.value = true),
    onPickend: () => (scrolling.value = false),
  }
}
