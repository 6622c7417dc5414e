import { ref, shallowRef, watch } from 'vue'
import { switchVisitor, type VisitorSwitch } from '@/apis/accessControl'
import { onPageShow } from '@/platform/pages'
import { useAppStore } from '@/store/app'

/** Whether the user may invite visitors at the site, and for which companies or homes. Asked at every show. */
export function useInvitingRight() {
  const right = shallowRef<VisitorSwitch>()
  const isKnown = ref(false)

  async function ask(): Promise<void> {
    const { lbsId } = useAppStore()
    // Who can't be told may not; the call itself says that it failed.
    const answer = await switchVisitor({ lbsId }).catch(() => undefined)
    if (lbsId !== useAppStore().lbsId) return
    // An answer that says nothing changes nothing.
    if (answer !== null) right.value = answer
    isKnown.value = true
  }
  onPageShow(ask)
  watch(() => useAppStore().lbsId, ask)

  return {
    isKnown,
    mayInvite: () => right.value?.available ?? false,
    mayInviteFor: (tenantId: string) =>
      Boolean(right.value?.available && right.value.tenantIds?.includes(tenantId)),
  }
}
