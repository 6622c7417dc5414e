import { onScopeDispose } from 'vue'

/**
 * Timers that stop when their component is unmounted. Use: `const after = useTimers()`, then `after(1000, act)`, which
 * returns a function that cancels the timer.
 */
export function useTimers() {
  const running = new Set<ReturnType<typeof setTimeout>>()
  let isOver = false
  onScopeDispose(() => {
    isOver = true
    running.forEach(clearTimeout)
  })

  return function after(delay: number, act: () => unknown): () => void {
    // The component may have been unmounted while it waited for a response.
    if (isOver) return () => {}
    const timer = setTimeout(() => {
      running.delete(timer)
      void act()
    }, delay)
    running.add(timer)
    return () => {
      clearTimeout(timer)
      running.delete(timer)
    }
  }
}
