import { computed, ref, watch, type ComputedRef, type Ref } from 'vue'
import { onPageShow } from '@/platform/pages'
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

/**
 * Returns true if the rest of the page was drawn before the part above it. That part then keeps its height until the next
 * visit, even if it turns out to be empty: the user may be about to tap something below.
 */
export function useRoomFor(above: Pick<Load<unknown>, 'status'>, isWaiting: Ref<boolean>): Ref<boolean> {
  const keepsRoom = ref(false)
  const update = () => (keepsRoom.value = above.status === 'loading' && !isWaiting.value)
  watch(isWaiting, update)
  onPageShow(update)
  return keepsRoom
}
