import { shallowRef } from 'vue'
import { switchVisitor, type VisitorSwitch } from '@/apis/accessControl'
import { onPageShow } from '@/platform/pages'
import { useAppStore } from '@/store/app'

/** Whether the user may invite visitors at the site, and for which companies or homes. Asked at every show. */
export function useInvitingRight() {
  const right = shallowRef<VisitorSwitch>()

  onPageShow(async () => {
    // Who can't be told may not; the call itself says that it failed.
    right.value = await switchVisitor({ lbsId: useAppStore().lbsId }).catch(() => undefined)
  })

  return {
    mayInvite: () => right.value?.available ?? false,
    mayInviteFor: (tenantId: string) =>
      Boolean(right.value?.available && right.value.tenantIds?.includes(tenantId)),
  }
}
