import { computed, shallowRef, type ShallowRef } from 'vue'
import { getStaffQrcode, type PassCode } from '@/apis/accessControl'
import { failureText, isOutage } from '@/apis/config/failures'
import { leaveGates, listenToGates, type ScanResult } from '@/app/gate/gateChannel'
import { passTracker } from '@/app/gate/passTracker'
import { useAttempts, type Attempt } from '@/app/gate/useAttempts'
import { useCodeAge } from '@/app/gate/useCodeAge'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { onPageLeave, usePage } from '@/platform/pages'
import { useAppStore } from '@/store/app'
import type { PassFloor } from '@/store/records'
import { isoTime } from '@/utils/clock'
import { useTimers } from '@/utils/useTimers'

/** In milliseconds: how long a code opens gates after it was requested. */
const LIFETIME = 300_000
const VERDICT_TIME = 3_000

interface IssuedCode extends PassCode {
  floorId?: string
  askedAt: number
}

interface Options {
  /** The floor of the code, at sites where each floor has its own code. */
  floor: ShallowRef<PassFloor | undefined>
  /** The names of the entrances for reports. */
  entrances(): string[]
  /** Asks whether the user still has a pass. If not, the page says so. */
  hasPass(now: Attempt): Promise<boolean>
}

/** The current code: requests it, renews it when it expires, and receives the answers of the gates. */
export function usePassCode({ floor, entrances, hasPass }: Options) {
  const page = usePage()
  const store = useAppStore()

  const issued = shallowRef<IssuedCode>()
  /** A code for another floor isn't shown. */
  const code = computed(() => (issued.value?.floorId === floor.value?.floorId ? issued.value : undefined))
  const { attempt, isIdle, isLoading } = useAttempts(() => !code.value || isOver.value)

  const { age, watchAge, isYoung } = useCodeAge(
    () => issued.value?.askedAt,
    () => {
      if (isOver.value && code.value && isIdle()) void renew()
    },
  )
  const isOver = computed(() => age.value >= LIFETIME)

  onPageLeave(stopListening)

  async function ask(now: Attempt): Promise<void> {
    const { isLatest, isQuiet } = now
    const askedAt = Date.now()
    const floorId = floor.value?.floorId
    const { id: lbsId, projectId } = store.lbsDefault
    const request = { visitorGroup: 'TENANT_WORKER', projectId, lbsId } as const
    const fresh = await getStaffQrcode(floorId ? { ...request, directFloorId: floorId } : request).catch(
      async (failure) => {
        if (!isQuiet) passTracker.track('noAnswer', { fail_reason: failureText(failure) })
        // Refused after a code, or for the second time: the user's identity may have ended.
        const mayHaveEnded = !isOutage(failure) && (isQuiet || code.value !== undefined)
        if (mayHaveEnded && !(await hasPass(now))) return undefined
        throw failure
      },
    )
    if (!fresh || !isLatest()) return
    issued.value = { ...fresh, floorId, askedAt }
    passTracker.eventData.show_time = isoTime()
    passTracker.track('answer')
    if (!page.isShown) return
    watchAge()
    if (fresh.websocketConnect) listen(fresh.codeBase64)
  }

  /** Requests a new code automatically. With `isQuiet`, a failure isn't shown again. */
  async function renew(isQuiet = false): Promise<void> {
    if (!isQuiet) passTracker.track('ask')
    await attempt(ask, isQuiet)
  }

  async function renewIfOld(): Promise<void> {
    if (code.value && isYoung()) {
      showToast({ title: t('pages.tabbar.qrcode.index.clickFast') })
    } else await attempt(ask)
  }

  // --- At the gate -------------------------------------------------------------------------------------------------

  const verdict = shallowRef<ScanResult>()
  const after = useTimers()
  let stopVerdictTimer = () => {}

  function dismissVerdict(): void {
    stopVerdictTimer()
    verdict.value = undefined
  }

  function stopListening(): void {
    leaveGates()
    dismissVerdict()
  }

  function listen(value: string): void {
    dismissVerdict()
    listenToGates(value, (result) => {
      dismissVerdict()
      verdict.value = result
      stopVerdictTimer = after(VERDICT_TIME, dismissVerdict)
      const entry_item_name = entrances().join(',')
      if (result.isAccepted) {
        passTracker.eventData.show_time = isoTime()
        passTracker.track('succeed', { entry_item_name })
      } else {
        const fail_reason = t('pages.access.visitor.visitor.verifyFalse')
        passTracker.track('fail', { entry_item_name, fail_reason })
      }
    })
  }

  return {
    code,
    isOver,
    verdict,
    dismissVerdict,
    attempt,
    isIdle,
    isLoading,
    renew,
    renewIfOld,
    drop(): void {
      issued.value = undefined
      stopListening()
    },
  }
}
