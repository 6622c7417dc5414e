import { computed, ref, type ComputedRef } from 'vue'
import { useTimers } from '@/utils/useTimers'
import type { Load } from './useLoad'

const PATIENCE = 2000

/**
 * Returns true while the rest of a page should wait for the content above it, which would move it down. Ends after a
 * short time.
 */
export function useWaitingFor(above: Pick<Load<unknown>, 'status'>): ComputedRef<boolean> {
  const isLate = ref(false)
  useTimers()(PATIENCE, () => (isLate.value = true))
  return computed(() => above.status === 'loading' && !isLate.value)
}
