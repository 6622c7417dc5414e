import { computed, ref, shallowRef } from 'vue'
import { getVisitQrcode, inviteDetail, type InvitationDetail } from '@/apis/accessControl'
import { failureText, type CallFailure } from '@/apis/config/failures'
import { getBuildingById } from '@/apis/hiveView'
import { activateLinkedSite } from '@/app/site'
import type { Attempt } from '@/app/useAttempts'
import { $k } from '@/components/kit'
import type { RoleFormat } from '@/environment/formats'
import { getLang, t } from '@/lang'
import { showToast } from '@/platform/messages'
import type { Building, PassFloor } from '@/store/records'
import { gatewayTime, momentOf } from '@/utils/clock'
import { statusOf } from './invitationStatus'
import { reportInvitedPass } from './passReports'
import { useVisitorCode } from './useVisitorCode'

/** The service has no code for this visit now, and says why. */
const NO_CODE = ['400015', '400016', '400017']

interface PassLink {
  /** Links within the app have only the visitor's id. */
  visitId: string
  visitorId: string
  format: RoleFormat | undefined
}

/** An invitation as its visitor opens it, and the code that lets him in. */
export function useInvitedPass({ format, ...link }: PassLink) {
  const invitation = shallowRef<InvitationDetail>()
  const hasFailed = ref(false)
  const building = shallowRef<Building>()

  const chosenFloor = ref('')
  const floor = computed(() => {
    const floors = invitation.value?.inviteFloors ?? []
    return floors.find(({ floorId }) => floorId === chosenFloor.value) ?? floors[0]
  })

  const { code, isLoading, show, drop, renew, refresh } = useVisitorCode(load, ({ isAccepted }) => {
    const { inviteVerifySuccess, inviteVerifyFail } = getLang('pages.access.visitor.visitor')
    $k.$Toast.showToast({ title: isAccepted ? inviteVerifySuccess : inviteVerifyFail })
    track(isAccepted ? 200 : 400, { fail_reason: isAccepted ? '' : '验证失败' })
  })

  async function load({ isLatest, isQuiet }: Attempt): Promise<void> {
    if (!link.visitId && !link.visitorId) throw new Error(t('pages.access.visitor.visitor.noId'))
    const opened = await inviteDetail(link)
    if (!isLatest()) return
    invitation.value = opened

    track(600)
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
        track(800, { fail_reason: refusal })
      }
      throw failure
    })

    // Only now the service knows whether the code may be shown.
    const detail = await inviteDetail(link)
    if (!isLatest()) return
    invitation.value = detail
    hasFailed.value = false
    if (!detail.displayQrCode || statusOf(detail.inviteStatus).tone === 'over') drop()
    else if (fresh) show(fresh, detail.visitEndDate)
    if (refusal && !isQuiet) showToast({ title: refusal })
    if (fresh) track(700)
    void findBuilding()
  }

  /** The app goes along to the site of the visit. Without an answer only the way there isn't shown. */
  async function findBuilding(): Promise<void> {
    const id = floor.value?.buildingId
    if (!id || id === building.value?.id) return
    const found = await getBuildingById({ id }).catch(() => undefined)
    if (!found || id !== floor.value?.buildingId) return
    building.value = found.building
    if (found.building.formats !== 'RETAIL') await activateLinkedSite(found.building.lbsId)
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

  function track(step: number, more = {}): void {
    reportInvitedPass(step, {
      id: link.visitId,
      format,
      invitation: invitation.value,
      floor: floor.value,
      ...more,
    })
  }

  track(1)

  /** Why there is no code to see. */
  const problem = computed(() => {
    const { inviteStatus, visitStartDate, displayQrCode } = invitation.value ?? {}
    if (code.value || isLoading.value) return ''
    if (!invitation.value || hasFailed.value || displayQrCode) return t('components.ksQrCode.loadError')
    const isToCome = momentOf(visitStartDate) > gatewayTime() && (inviteStatus === 0 || inviteStatus === 1)
    return t(`pages.access.visitor.visitor.${isToCome ? 'inviteQrcodeTooSoon' : 'inviteQrcodeInvalid'}`)
  })

  return {
    invitation,
    hasFailed,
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
