import { ref } from 'vue'

/** `scrolling` is true while a wheel of a picker turns. */
export function usePicker() {
  const scrolling = ref(false)
  return {
    scrolling,
    onPickstart: () => (scrolling.value = true),
    onPickend: () => (scrolling.value = false),
  }
}
