import type { Format } from '@/environment/formats'

/** Names by which the analytics service knows the formats, in every language. */
export const TRACKED_FORMATS: Record<Format | '', string> = {
  OFFICE: '办公楼',
  APARTMENT: '公寓',
  RESIDENCE: '小区',
  RETAIL: '商场',
  PARKING: '停车场',
  '': '',
}
