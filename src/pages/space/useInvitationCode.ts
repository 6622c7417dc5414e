import { ref, shallowRef, watch } from 'vue'
import { isOutage } from '@/apis/config/failures'
import { getOrderQrCode } from '@/apis/flexibleSpace'
import { useCountdown } from '@/utils/useCountdown'

/** In seconds. */
const LIFETIME = 300

/**
 * The code with which the guests of a meeting enter. An expired or refused code is no longer shown. While the services
 * are down, a valid one stays.
 */
export function useInvitationCode(orderNo: string) {
  const picture = ref('')
  /** Why there is no code. */
  const reason = shallowRef<'early' | 'over'>()

  // Counts the time during which the phone sleeps, too.
  const { secondsLeft, start, stop } = useCountdown(LIFETIME)
  watch(secondsLeft, (seconds) => seconds === 0 && picture.value && drop('over'), { flush: 'sync' })

  function drop(why: 'early' | 'over'): void {
    picture.value = ''
    reason.value = why
    stop()
  }

  async function renew(): Promise<void> {
    try {
      const { securedQrCode } = await getOrderQrCode(orderNo)
      if (!securedQrCode) return drop('early')
      picture.value = securedQrCode
      reason.value = undefined
      start()
    } catch (failure) {
      const isOver = (failure as { code?: string }).code === 'TRAVEL_PERMISSION_INVALID'
      if (isOver || !isOutage(failure)) drop(isOver ? 'over' : 'early')
      throw failure
    }
  }

  return { picture, reason, renew }
}
