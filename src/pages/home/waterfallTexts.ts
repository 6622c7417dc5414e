import type { WaterfallItem } from '@/apis/cms'
import { WaterfallActivityStatus } from '@/constants/waterfall'
import { t } from '@/lang'

/** Returns how many coupons are left, or whether an event has started. */
export function statusText({ type, detail }: Pick<WaterfallItem, 'type' | 'detail'>): string {
  if (type === 'coupon') return couponText(detail)
  const status = detail?.activityStatus ?? ''
  if (type !== 'activity' || !Object.hasOwn(WaterfallActivityStatus, status)) return ''
  return t(`constants.cms.WaterfallActivityStatus.${status as WaterfallActivityStatus}`)
}

function couponText(detail: WaterfallItem['detail']): string {
  switch (detail?.couponStatus) {
    case 0:
    case 1:
      return t('pages.tabbar.home.waterfall_numberOfMembers', { num: detail.numberOfMembers ?? 0 })
    case 2:
      return t(
        detail.nextExchangeStartDate
          ? 'pages.tabbar.home.waterfall_numberOfMembers4'
          : 'pages.tabbar.home.waterfall_numberOfMembers2',
      )
    case 3:
      return t('pages.tabbar.home.waterfall_numberOfMembers5')
    case -1:
      return t('pages.tabbar.home.waterfall_numberOfMembers3')
    default:
      return ''
  }
}

/** Returns the first and the last day on which an item is available, if it has them. */
export function periodText({ timePeriodEnabled, detail }: WaterfallItem): string {
  const { startDate, endDate } = detail ?? {}
  return timePeriodEnabled && startDate && endDate
    ? `${startDate.slice(0, 10)} ～ ${endDate.slice(0, 10)}`
    : ''
}
