import { onPageShow } from '@/platform/pages'
import { useTimers } from '@/utils/useTimers'
import { useNavigation } from './navigation'

/**
 * For steps that a page must not lose when a link has opened another one meanwhile: what comes back runs a step, after a
 * delay where there is one, while the page is on top, else when the user is back on it. The latest step counts.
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
