import type { Format } from '@/environment/formats'

/** The names of the formats in events. They are the same in every language. */
export const TRACKED_FORMATS: Record<Format | '', string> = {
  OFFICE: '办公楼',
  APARTMENT: '公寓',
  RESIDENCE: '小区',
  RETAIL: '商场',
  PARKING: '停车场',
  '': '',
}
