import { computed, ref, shallowRef } from 'vue'
import { getVisitQrcode, tempVisitorDetail, type TemporaryVisit } from '@/apis/accessControl'
import { failureText } from '@/apis/config/failures'
import { getBuildingById, getProjectDetail } from '@/apis/hiveView'
import { awaitDecision, type ScanResult } from '@/app/gate/gateChannel'
import type { Attempt } from '@/app/gate/useAttempts'
import type { Step } from '@/app/reports/tracking'
import { useNavigation } from '@/app/routing/navigation'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages'
import { useTimers } from '@/utils/useTimers'
import { reportTemporaryPass } from './passReports'
import { useVisitorCode } from './useVisitorCode'

const VERDICT_TIME = 3_000
/** In milliseconds: the user reads the reason before the page closes. */
const TIME_TO_READ = 2_000
const CHECK_INTERVAL = 30_000

/** The visit of a user without an invitation. The company has to approve it before there is a code. */
export function useTemporaryPass({ id, buildingId }: { id: string; buildingId: string }) {
  const page = usePage()
  const { navigateBack } = useNavigation()
  const after = useTimers()
  let stopTimer = () => {}

  const visit = shallowRef<TemporaryVisit>()
  const projectName = ref('')
  const verdict = shallowRef<ScanResult>()

  const { code, isLoading, show, drop, renew, refresh } = useVisitorCode(load, (result) => {
    verdict.value = result
    stopTimer = after(VERDICT_TIME, renew)
    track(result.isAccepted ? 'succeed' : 'fail', { fail_reason: result.isAccepted ? '' : '验证失败' })
  })

  async function load(now: Attempt): Promise<void> {
    stopTimer()
    verdict.value = undefined
    const found = id && (await tempVisitorDetail({ id }))
    if (!found) throw new Error(t('pages.access.visitor.visitor.noId'))
    projectName.value ||= (await findProject()) || found.projectName
    if (!now.isLatest()) return
    visit.value = found
    if (found.remainingUse === 0) return leave()
    if (found.approvalStatus === 'PASS') return renewCode(now, found.visitEndDate)
    drop()
    if (found.approvalStatus === 'WAITING' && page.isShown) {
      awaitDecision(id, renew)
      // The connection may break without an event.
      stopTimer = after(CHECK_INTERVAL, renew)
    }
  }

  async function findProject(): Promise<string> {
    const { building } = await getBuildingById({ id: buildingId })
    const { projectId } = building
    return projectId ? (await getProjectDetail({ projectId })).project.name : ''
  }

  async function renewCode({ isLatest }: Attempt, visitEndDate: string): Promise<void> {
    track('ask')
    try {
      const fresh = await getVisitQrcode({ visitorGroup: 'TEMP_VISITOR', visitId: id })
      if (!isLatest()) return
      show(fresh, visitEndDate)
      track('answer')
    } catch (failure) {
      track('noAnswer', { fail_reason: failureText(failure) })
      throw failure
    }
  }

  function leave(): void {
    drop()
    showToast({ title: t('pages.access.visitor.visitor.tempInviteRemainingUseEmpty') })
    stopTimer = after(TIME_TO_READ, () => navigateBack(2))
  }

  function refreshByUser(): void {
    track(101)
    void refresh()
  }

  function track(step: Step, more = {}): void {
    reportTemporaryPass(step, { id, visit: visit.value, ...more })
  }

  track('show')

  return {
    visit,
    projectName,
    verdict,
    code,
    isLoading,
    /** Includes the entry that the gate has just reported. */
    used: computed(() => {
      const { maxUse = 0, remainingUse = maxUse } = visit.value ?? {}
      return maxUse - remainingUse + (verdict.value?.isAccepted ? 1 : 0)
    }),
    problem: computed(() => {
      if (code.value || isLoading.value) return ''
      const isUsedUp = visit.value?.remainingUse === 0
      return t(
        isUsedUp ? 'pages.access.visitor.visitor.inviteQrcodeInvalid' : 'components.ksQrCode.loadError',
      )
    }),
    /** Removes the gate's answer before its time is over. */
    dismissVerdict: () => verdict.value && renew(),
    refreshByUser,
  }
}
