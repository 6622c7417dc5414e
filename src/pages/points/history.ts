import type { PointsMonth, PointsRecord } from '@/apis/points'
import { pictureMap } from '@/static/pictureMap'

/** Joins the months of all pages. A page may end in the middle of a month. Records without points are left out. */
export function joinMonths(parts: readonly PointsMonth[]): PointsMonth[] {
  const months: PointsMonth[] = []
  for (const part of parts) {
    const details = part.details.filter(({ number }) => number !== 0)
    const last = months.at(-1)
    if (last?.month === part.month) last.details.push(...details)
    else if (details.length > 0) months.push({ ...part, details })
  }
  return months
}

const pictures = pictureMap(
  import.meta.glob<string>('./static/*-point*.svg', { query: '?url', import: 'default', eager: true }),
  './static',
)

/** By the code of the record. */
const ICONS: Partial<Record<string, string>> = {
  XS0068: 'wx-point',
  XS0069: 'wx-point',
  XS0070: 'wx-point',
  XS0015: 'clear-point',
  XS0020: 'clear-point',
  XS0066: 'aliPay-point',
  XS0067: 'aliPay-point',
  HF0053: 'scan-point',
  HF0054: 'photo-point',
}

export function iconOf({ remark = '', number }: Pick<PointsRecord, 'remark' | 'number'>): string {
  return pictures(`./${ICONS[remark] ?? (number > 0 ? 'sale-point' : 'exchange-points')}.svg`)
}
