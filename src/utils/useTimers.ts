import { onScopeDispose } from 'vue'

/**
 * Timers that end with their component: `const after = useTimers()`, then `after(1000, act)`, which answers how to stop
 * it before its time.
 */
export function useTimers() {
  const running = new Set<ReturnType<typeof setTimeout>>()
  let isOver = false
  onScopeDispose(() => {
    isOver = true
    running.forEach(clearTimeout)
  })

  return function after(delay: number, act: () => unknown): () => void {
    // A component that waited for something may be gone.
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
