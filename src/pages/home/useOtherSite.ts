import { computed, watch } from 'vue'
import { getLbsCommon } from '@/apis/profile'
import { TrackFactory } from '@/app/reports/tracking'
import { activateSite } from '@/app/site/currentSite'
import { siteName } from '@/app/site/siteName'
import { whileLoading } from '@/app/whileLoading'
import { RoleFormat } from '@/environment/formats'
import { t } from '@/lang'
import { announce, showToast } from '@/platform/messages'
import { useAppStore } from '@/store/app'

/** For users who live and work in the same project: a link between its office tower and its apartment house. */
export function useOtherSite() {
  const store = useAppStore()

  const isAtOffice = computed(() => store.currentFormat === RoleFormat.OFFICE)
  const other = computed(() => {
    const find = (format: string) => store.currentProjectLbsList.findLast((site) => site.format === format)
    const [office, apartment] = [find('OFFICE'), find('APARTMENT')]
    return store.showChangeLbs && office && apartment && (isAtOffice.value ? apartment : office)
  })

  const report = useSwitchReport()

  async function go(): Promise<void> {
    if (!other.value) return
    const [failure, hasArrived] = await whileLoading(activateSite(other.value.lbsId, 'chosen'))
    if (hasArrived) {
      announce(siteName(store.lbsDefault))
      void report(isAtOffice.value ? '办公楼' : '公寓')
    } else if (!failure) showToast({ title: t('apis.request.error') })
  }

  return { isAtOffice, other, go }
}

function useSwitchReport() {
  const store = useAppStore()
  let tracker: TrackFactory
  watch(
    [() => store.lbsDefault.id, () => store.isLogin],
    () => (tracker = new TrackFactory('lbs', { format: '' })),
    { immediate: true },
  )

  return async function report(format: string): Promise<void> {
    const { isLogin, lbsDefault: site, lbsCity } = store
    const usual = isLogin ? await getLbsCommon().catch(() => []) : []
    const tag = usual.includes(site.id) ? '常用' : '当前位置'
    const place = { lbs_name: site.name, lbs_id: site.id, district: lbsCity.name }
    tracker.track('act', { scene: 2, format, ...place, tag, rank: 1 })
  }
}
