import { computed, ref, shallowRef } from 'vue'
import { getVisitQrcode, inviteDetail, type InvitationDetail } from '@/apis/accessControl'
import { failureText, isOutage, takeFailureText, type CallFailure } from '@/apis/config/failures'
import { getBuildingById } from '@/apis/hiveView'
import type { Attempt } from '@/app/gate/useAttempts'
import type { Step } from '@/app/reports/tracking'
import { activateLinkedSite, stayOfVisit } from '@/app/site/currentSite'
import type { RoleFormat } from '@/environment/formats'
import { getLang, t } from '@/lang'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages'
import type { Building, PassFloor } from '@/store/records'
import { gatewayTime, momentOf } from '@/utils/clock'
import { statusOf } from './invitationStatus'
import { reportInvitedPass } from './passReports'
import { useVisitorCode } from './useVisitorCode'

/** The error codes with which the service refuses a pass code for the visit. */
const NO_CODE = ['400015', '400016', '400017']

const MINUTE = 60_000
const HOUR = 60 * MINUTE
/** In milliseconds. A request at the exact second may still be too early. */
const SHORT_WHILE = 2_000

/** Returns when to load the invitation again. Codes are available shortly before the visit starts, and until it ends. */
function nextLook({ visitStartDate, visitEndDate }: InvitationDetail): number {
  const [now, start] = [gatewayTime(), momentOf(visitStartDate)]
  if (now > momentOf(visitEndDate)) return Infinity
  const looks = [now + (start - now > HOUR ? HOUR / 2 : MINUTE), start + SHORT_WHILE]
  return Math.min(...looks.filter((moment) => moment > now))
}

interface PassLink {
  /** Links within the app only contain the visitor's id. */
  visitId: string
  visitorId: string
  format: RoleFormat | undefined
}

/** An invitation as its visitor sees it, with the code for the gates. */
export function useInvitedPass({ format, ...link }: PassLink) {
  const page = usePage()
  const invitation = shallowRef<InvitationDetail>()
  const hasFailed = ref(false)
  /** The service has refused a code for now. */
  const isRefused = ref(false)
  /** The link leads to no invitation. */
  const isBroken = ref(false)
  const building = shallowRef<Building>()

  const chosenFloor = ref('')
  const floor = computed(() => {
    const floors = invitation.value?.inviteFloors ?? []
    return floors.find(({ floorId }) => floorId === chosenFloor.value) ?? floors[0]
  })

  const { code, isLoading, show, drop, renew, askAgainAt, refresh } = useVisitorCode(
    load,
    ({ isAccepted }) => {
      const { inviteVerifySuccess, inviteVerifyFail } = getLang('pages.access.visitor.visitor')
      showToast({ title: isAccepted ? inviteVerifySuccess : inviteVerifyFail })
      track(isAccepted ? 'succeed' : 'fail', { fail_reason: isAccepted ? '' : '验证失败' })
    },
  )

  async function load({ isLatest, isQuiet }: Attempt): Promise<void> {
    const opened = await findInvitation()
    if (!isLatest()) return
    isBroken.value = !opened
    if (!opened) return
    invitation.value = opened

    track('ask')
    let refusal = ''
    const fresh = await getVisitQrcode({
      visitorGroup: 'INVITE_VISITOR',
      visitorId: link.visitorId,
      visitId: opened.id,
      directFloorId: floor.value?.floorId ?? '',
    }).catch((failure: CallFailure) => {
      refusal = failureText(failure)
      if (NO_CODE.includes(failure.code ?? '')) return undefined
      if (isLatest()) {
        hasFailed.value = true
        track('noAnswer', { fail_reason: refusal })
      }
      throw failure
    })

    // Loaded after the code, because only then the service knows whether it may be shown.
    const detail = await inviteDetail(link)
    if (!isLatest()) return
    invitation.value = detail
    hasFailed.value = false
    isRefused.value = !fresh
    const isOver = statusOf(detail.inviteStatus).tone === 'over'
    // Some invitations allow showing a code before it exists.
    const mayShow = detail.displayQrCode && (fresh || detail.securedQrCode) && !isOver
    if (!mayShow) drop()
    else if (fresh) show(fresh, detail.visitEndDate)
    if (!(mayShow && fresh) && !isOver) askAgainAt(nextLook(detail))
    if (refusal && !isQuiet) showToast({ title: refusal })
    if (fresh) track('answer')
    void findBuilding()
  }

  async function findInvitation(): Promise<InvitationDetail | undefined> {
    if (!link.visitId && !link.visitorId) return undefined
    return inviteDetail(link).catch((failure: CallFailure) => {
      if (invitation.value || !failure.code || isOutage(failure)) throw failure
      takeFailureText(failure)
      return undefined
    })
  }

  /** Opens the site of the visit. If this fails, only the directions are missing. */
  async function findBuilding(): Promise<void> {
    const id = floor.value?.buildingId
    if (!id || id === building.value?.id) return
    const found = await getBuildingById({ id }).catch(() => undefined)
    if (!found || id !== floor.value?.buildingId) return
    building.value = found.building
    const { formats, lbsId } = found.building
    if (formats !== 'RETAIL') await activateLinkedSite(page, lbsId, stayOfVisit(lbsId))
  }

  function chooseFloor({ floorId }: PassFloor): void {
    chosenFloor.value = floorId
    drop()
    void renew()
  }

  function refreshByUser(): void {
    track(101)
    void refresh()
  }

  function track(step: Step, more = {}): void {
    reportInvitedPass(step, {
      id: link.visitId,
      format,
      invitation: invitation.value,
      floor: floor.value,
      ...more,
    })
  }

  track('show')

  /** Why no code is shown. */
  const problem = computed(() => {
    if (code.value || isLoading.value) return ''
    const visit = invitation.value
    const isMissing = visit?.displayQrCode && !isRefused.value
    if (!visit || hasFailed.value || isMissing) return t('components.ksQrCode.loadError')
    const { displayQrCode, visitStartDate, visitEndDate, inviteStatus } = visit
    const isToCome =
      momentOf(displayQrCode ? visitEndDate : visitStartDate) > gatewayTime() &&
      statusOf(inviteStatus).tone !== 'over'
    return t(`pages.access.visitor.visitor.${isToCome ? 'inviteQrcodeTooSoon' : 'inviteQrcodeInvalid'}`)
  })

  return {
    invitation,
    hasFailed,
    isBroken,
    building,
    floor,
    code,
    isLoading,
    problem,
    chooseFloor,
    refreshByUser,
    track,
  }
}
