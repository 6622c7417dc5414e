import { reactive } from 'vue'
import { getCouponAvailableCount } from '@/apis/community'
import { getAuthListVersion2 } from '@/apis/profile'
import { useLoad } from '@/app/page/useLoad'
import { executeCommonFieldsTrackObj } from '@/app/reports/commonTrackFields'
import { soon } from '@/app/soon'
import { verifiedFormats } from '@/app/user/identities'
import { loadMember } from '@/app/user/member'
import { onPageShow } from '@/platform/pages'
import { useAppStore } from '@/store/app'

export type User = ReturnType<typeof useUser>

/**
 * The user's data at the current site. Partners and mini programs receive it, too, so it is loaded even if the home page
 * doesn't show it.
 */
export function useUser() {
  const store = useAppStore()
  const about = () => `${store.isLogin} ${store.lbsDefault.id}`

  /** The formats of the user's verified identities. */
  const formats = useLoad(async () => {
    const identities = store.isLogin ? await getAuthListVersion2() : []
    await executeCommonFieldsTrackObj(identities)
    return verifiedFormats(identities)
  }, about)

  const member = useLoad(async (): Promise<{ points?: number; coupons?: number }> => {
    const record = store.isLogin ? await loadMember() : undefined
    if (!record) return store.isLogin ? { points: 0, coupons: 0 } : {}
    const { vipcode, currnentintegral: points } = record
    if (!vipcode) return { points, coupons: 0 }
    const shown = reactive<{ points?: number; coupons?: number }>({ points })
    await soon(getCouponAvailableCount(vipcode, store.lbsDefault.id), (count) => (shown.coupons = count))
    shown.coupons ??= member.data?.coupons
    return shown
  }, about)

  onPageShow(() => {
    void formats.load()
    void member.load()
  })

  return { formats, member }
}
