import { switchVisitor, type VisitorSwitch } from '@/apis/accessControl'
import { keeping } from '@/apis/config/failures'
import { useLoad, type Load } from '@/app/page/useLoad'
import { useRoomFor, useWaitingFor } from '@/app/page/useWaitingFor'
import { useWhileMounted } from '@/app/page/useWhileMounted'
import { isRented } from '@/app/user/identities'
import { onPageShow } from '@/platform/pages'
import { useAppStore } from '@/store/app'

/**
 * Whether the user may invite visitors at the current site, and for which companies or homes. Loaded each time the page
 * is shown.
 */
export function useInvitingRight() {
  const siteId = () => useAppStore().lbsId
  const whileMounted = useWhileMounted()
  /** An empty response keeps the last one. If nothing is known, the user may not invite. */
  const right: Load<VisitorSwitch> = useLoad(
    async () =>
      (await whileMounted(switchVisitor({ lbsId: siteId() })).catch(keeping({ available: false }))) ??
      right.data ?? { available: false },
    siteId,
  )
  onPageShow(right.load)
  const isWaiting = useWaitingFor(right)

  return {
    isWaiting,
    keepsRoom: useRoomFor(right, isWaiting),
    mayInvite: () => right.data?.available ?? false,
    mayInviteFor: (tenantId: string) =>
      Boolean(
        right.data?.available &&
        right.data.tenantIds?.some((id) => id === tenantId || !(isRented(id) || isRented(tenantId))),
      ),
  }
}
