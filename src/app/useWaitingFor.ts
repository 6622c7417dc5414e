import { computed, ref, type ComputedRef } from 'vue'
import { useTimers } from '@/utils/useTimers'
import type { Load } from './useLoad'

const PATIENCE = 2000

/** What stands above the rest of a page would push it down when it comes: the rest waits for it, but not for long. */
export function useWaitingFor(above: Pick<Load<unknown>, 'status'>): ComputedRef<boolean> {
  const isLate = ref(false)
  useTimers()(PATIENCE, () => (isLate.value = true))
  return computed(() => above.status === 'loading' && !isLate.value)
}
