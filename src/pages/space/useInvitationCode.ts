import { ref, shallowRef } from 'vue'
import { isOutage } from '@/apis/config/failures'
import { getOrderQrCode } from '@/apis/flexibleSpace'
import { useTimers } from '@/utils/useTimers'

const LIFETIME = 300_000

/**
 * The code that lets the guests of a meeting in. One that has lapsed or was refused never shows again; while nobody can
 * answer, one that is still good stays.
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
