import { onPageShow } from '@/platform/pages'
import { useTimers } from '@/utils/useTimers'
import { useNavigation } from './navigation'

/**
 * For steps that must not be lost if a link opens another page meanwhile. The returned function runs a step after an
 * optional delay, or when the user returns to the page. Only the latest step counts.
 */
export function useWhenHere(): (step: () => unknown, delay?: number) => void {
  const { isHere } = useNavigation()
  const after = useTimers()
  let due: (() => unknown) | undefined

  function run(step: () => unknown): void {
    due = isHere() ? undefined : step
    if (!due) void step()
  }
  onPageShow(() => due && run(due))

  return (step, delay) => void (delay ? after(delay, () => run(step)) : run(step))
}
