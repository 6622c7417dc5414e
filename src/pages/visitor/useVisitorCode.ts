import { computed, shallowRef } from 'vue'
import type { VisitorPassCode } from '@/apis/accessControl'
import { isOutage } from '@/apis/config/failures'
import { leaveGates, listenToGates, type ScanResult } from '@/app/gate/gateChannel'
import { useAttempts, type Attempt } from '@/app/gate/useAttempts'
import { useCodeAge } from '@/app/gate/useCodeAge'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { onPageLeave, onPageShow, onPullDownRefresh, usePage } from '@/platform/pages'
import { gatewayTime, momentOf } from '@/utils/clock'

/** In milliseconds: how long before its end a code is renewed. */
const HEAD_START = 2_000
/** In milliseconds. If the phone's clock is wrong, a new code may seem to have expired. */
const SHORTEST_LIFE = 10_000

interface ShownCode {
  picture: string
  shownAt: number
  lifetime: number
}

/**
 * The code of a visitor's pass. `load` loads the visit and shows or removes the code. It runs each time the page is
 * shown, when it is pulled down, and shortly before the code expires. Only the first scan of each code is reported.
 */
export function useVisitorCode(load: (now: Attempt) => Promise<void>, onScan: (result: ScanResult) => void) {
  const page = usePage()
  const issued = shallowRef<ShownCode>()
  const { attempt, isLoading } = useAttempts(isOutage)
  let isRenewed = false
  let nextLook = Infinity

  const { age, watchAge, isYoung } = useCodeAge(
    () => issued.value?.shownAt,
    () => {
      if (gatewayTime() >= nextLook) void ask(true)
      if (!issued.value) return
      const timeLeft = issued.value.lifetime - age.value
      if (timeLeft <= 0) drop()
      if (timeLeft <= HEAD_START && !isRenewed) void renew()
    },
  )
  const code = computed(() => (issued.value && age.value < issued.value.lifetime ? issued.value : undefined))

  function ask(isQuiet: boolean): Promise<void> {
    isRenewed = true
    nextLook = Infinity
    return attempt(load, isQuiet)
  }

  const renew = () => ask(false)

  function drop(): void {
    leaveGates()
    issued.value = undefined
  }

  onPageShow(renew)
  onPullDownRefresh(renew)
  onPageLeave(leaveGates)

  return {
    code,
    isLoading,
    drop,
    renew,

    /** Loads the visit again at a certain time, if the page is still shown then. */
    askAgainAt(moment: number): void {
      nextLook = moment
    },

    /** A code ends with its visit at the latest, "YYYY-MM-DD HH:mm:ss". */
    show({ securedQrCode, codeBase64, expireTime }: VisitorPassCode, visitEndDate: string): void {
      const ofCode = expireTime ? Math.max(SHORTEST_LIFE, expireTime - gatewayTime()) : Infinity
      const ofVisit = momentOf(visitEndDate) - gatewayTime()
      // If the phone's clock is wrong, the visit may seem to be over, too.
      const lifetime = ofVisit > 0 ? Math.min(ofCode, ofVisit) : ofCode
      issued.value = { picture: securedQrCode, shownAt: Date.now(), lifetime }
      isRenewed = false
      if (!page.isShown) return
      watchAge()
      listenToGates(codeBase64, (result) => {
        leaveGates()
        onScan(result)
      })
      showToast({ title: t('pages.access.visitor.visitor.inviteQrcodeThirtySecondsRefresh') })
    },

    /** Called when the user asks for a new code. */
    async refresh(): Promise<void> {
      if (code.value && isYoung()) showToast({ title: t('pages.tabbar.qrcode.index.clickFast') })
      else await renew()
    },
  }
}
