import { offerShare } from '@/app/device/share'
import { tracker } from '@/app/reports/tracking'
import { pageAddress } from '@/app/routing/navigation'
import { onPageShare } from '@/platform/pages'
import { isPlainRecord, overlaid } from '@/utils/records'

/** A record that a partner's site posts: a request, or the content of a share card. */
interface PostedRecord {
  action?: string
  data?: { activityUrl?: string; url?: string }
  /** The path of the shared page. */
  foo?: string
  title?: string
  name?: string
  image?: string
  id?: string
  format?: string
  lbsId?: string
  mallId?: string
  groupId?: string
  activityRecordId?: string
}

/** Returns the latest records that the site has posted. */
export function usePostedRecords() {
  const records: PostedRecord[] = []
  return {
    records,
    keep(posted: unknown[]): void {
      // Empty records may be null.
      const received = posted.flat().filter((record) => isPlainRecord(record))
      records.splice(0, Infinity, ...received.map((record) => overlaid({}, record)))
    },
  }
}

/** Adds a share button to the page's bar. */
export function useShareCard(card: () => Parameters<typeof offerShare>[0]): void {
  onPageShare(() => offerShare(card()))
}

export function eventCard(record: PostedRecord = {}, format: string) {
  const { foo = '/pages/index', title = '热门活动', name = '热门活动', image = '', id = '' } = record
  const path = foo.split('?')[0]!
  const url = path.includes('/my-activity/detail') ? path.replace('my-activity', 'activity') : path
  if (url.includes('/detail')) reportShare('活动', id, name)
  const { groupId = '', mallId = '', activityRecordId = '' } = record
  const place = { groupId, mallId, activityRecordId }
  const fields = { url, format: record.format ?? format, fromPage: 'SHARE', id, ...place }
  return { title, imageUrl: image, path: pageAddress('partner/events', fields) }
}

export function couponCard(record: PostedRecord = {}, format: string) {
  const { foo = '/pages/coupon/index', title = '领券中心', name = '电子券', image = '', id = '' } = record
  const path = foo.split('?')[0]!
  const url = path.includes('/coupon/my-coupon-detail') ? path.replace('my-coupon-detail', 'detail') : path
  if (url.includes('/detail')) reportShare('电子券', id, name)
  const fields = { url, format: record.format ?? format, fromPage: 'SHARE', id, lbsId: record.lbsId ?? '' }
  return { title, imageUrl: image, path: pageAddress('partner/coupons', fields) }
}

function reportShare(type: string, item_id: string, item_name: string): void {
  tracker('share').track('act', { type, share_channel: '微信好友', item_id, item_name })
}
