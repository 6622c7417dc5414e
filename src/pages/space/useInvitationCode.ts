import { ref, shallowRef } from 'vue'
import { isOutage } from '@/apis/config/failures'
import { getOrderQrCode } from '@/apis/flexibleSpace'
import { useTimers } from '@/utils/useTimers'

const LIFETIME = 300_000

/**
 * The code with which the guests of a meeting enter. An expired or refused code is no longer shown. While the services
 * are down, a valid one stays.
 */
export function useInvitationCode(orderNo: string) {
  const after = useTimers()
  const picture = ref('')
  /** Why there is no code. */
  const reason = shallowRef<'early' | 'over'>()
  let stopTimer = () => {}

  function drop(why: 'early' | 'over'): void {
    stopTimer()
    picture.value = ''
    reason.value = why
  }

  async function renew(): Promise<void> {
    try {
      const { securedQrCode } = await getOrderQrCode(orderNo)
      if (!securedQrCode) return drop('early')
      stopTimer()
      picture.value = securedQrCode
      reason.value = undefined
      stopTimer = after(LIFETIME, () => drop('over'))
    } catch (failure) {
      const isOver = (failure as { code?: string }).code === 'TRAVEL_PERMISSION_INVALID'
      if (isOver || !isOutage(failure)) drop(isOver ? 'over' : 'early')
      throw failure
    }
  }

  return { picture, reason, renew }
}
