import { shallowRef } from 'vue'
import type { VisitorPassCode } from '@/apis/accessControl'
import { isOutage } from '@/apis/config/failures'
import { gatewayTime } from '@/apis/config/gatewayClock'
import { leaveGates, listenToGates, type ScanResult } from '@/app/gateChannel'
import { useAttempts, type Attempt } from '@/app/useAttempts'
import { $k } from '@/components/kit'
import { t } from '@/lang'
import { onPageHide, onPageShow, onPageUnload, onPullDownRefresh, usePage } from '@/platform/pages'

/** A code is renewed so long before it runs out. All times in milliseconds. */
const HEAD_START = 2_000
/** On a phone that doesn't know the time, a code may seem to be over when it comes. */
const SHORTEST_LIFE = 10_000
/** A younger code is as good as new. */
const YOUNG = 4_000

interface ShownCode {
  picture: string
  shownAt: number
  lifetime: number
}

/**
 * The code of a visitor's pass. `load` asks for the visit and shows the code, or drops it: at every show of the page, when
 * it is pulled down, and shortly before the code runs out. One scan is heard of for each code.
 */
export function useVisitorCode(load: (now: Attempt) => Promise<void>, onScan: (result: ScanResult) => void) {
  const page = usePage()
  const code = shallowRef<ShownCode>()
  const { attempt, isLoading } = useAttempts(isOutage)

  let clock: ReturnType<typeof setInterval> | undefined
  let isRenewed = false

  /** When the clock was set back, nobody knows how old the code is. */
  function age(): number {
    const passed = Date.now() - (code.value?.shownAt ?? 0)
    return passed < 0 ? Infinity : passed
  }

  /** Looks at the clock each second, since phones hold the timers of what they don't show. */
  function watchAge(): void {
    clearInterval(clock)
    clock = setInterval(look, 1000)
    look()
  }

  function look(): void {
    const timeLeft = (code.value?.lifetime ?? 0) - age()
    if (timeLeft <= 0) drop()
    if (timeLeft <= HEAD_START && !isRenewed) renew()
  }

  function renew(): Promise<void> {
    isRenewed = true
    return attempt(load)
  }

  function drop(): void {
    clearInterval(clock)
    leaveGates()
    code.value = undefined
  }

  onPageShow(() => {
    void renew()
    watchAge()
  })
  onPullDownRefresh(renew)
  for (const onLeave of [onPageHide, onPageUnload]) {
    onLeave(() => {
      clearInterval(clock)
      leaveGates()
    })
  }

  return {
    code,
    isLoading,
    drop,
    renew,

    show({ securedQrCode, codeBase64, expireTime }: VisitorPassCode): void {
      const lifetime = Math.max(SHORTEST_LIFE, expireTime - gatewayTime())
      code.value = { picture: securedQrCode, shownAt: Date.now(), lifetime }
      isRenewed = false
      if (!page.isShown) return
      watchAge()
      listenToGates(codeBase64, (result) => {
        leaveGates()
        onScan(result)
      })
      $k.$Toast.showToast({ title: t('pages.access.visitor.visitor.inviteQrcodeThirtySecondsRefresh') })
    },

    /** For the user who asks for a new one. */
    async refresh(): Promise<void> {
      const isAsNew = code.value !== undefined && age() < YOUNG
      if (isAsNew) $k.$Toast.showToast({ title: t('pages.tabbar.qrcode.index.clickFast') })
      else await renew()
    },
  }
}
