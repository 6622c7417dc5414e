import type { BookedSpace, FlexibleSpace } from '@/apis/flexibleSpace'
import { getCurrentLang, t } from '@/lang'
import space from '@/static/img/space/space-share-default.png'
import { UNKNOWN } from '@/utils/unknown'

/** For spaces without a picture, and for the cards that share them. */
export const DEFAULT_PICTURE = space

/** What all pages show of a space, in the current language. */
export interface SpaceFacts {
  name: string
  place: string
  guests: string
  pictures: string[]
}

export function factsOf(space: FlexibleSpace): SpaceFacts {
  const names = { zh: space.name, en: space.nameEn }
  return {
    name: names[getCurrentLang()] || space.name,
    place: placeOf(space.buildingName, space.floorName),
    guests: guests(space),
    pictures: pictures(space.bannerUrls),
  }
}

export function factsOfBooked(space: BookedSpace): SpaceFacts {
  const names = { zh: space.nameZh, en: space.name }
  return {
    name: names[getCurrentLang()] || space.nameZh,
    place: placeOf(space.building, space.floor),
    guests: guests(space),
    pictures: pictures(space.bannerUrl),
  }
}

/** Outdoor spaces have no floor. */
export const placeOf = (building: string, floor: string, between = '-') =>
  [building, floor].filter(Boolean).join(between) || UNKNOWN

type Capacity = Pick<FlexibleSpace, 'standardCapacity' | 'maxCapacity'>

function guests({ standardCapacity, maxCapacity = 0 }: Capacity): string {
  const usual = standardCapacity || 1
  const number = maxCapacity > usual ? `${usual}-${maxCapacity}` : usual
  return t('pages.packageProfile.space.list.components.list.numberOfGuests', { number })
}

function pictures(addresses = ''): string[] {
  const own = addresses.split(',').filter(Boolean)
  return own.length > 0 ? own : [DEFAULT_PICTURE]
}

/** The names of a space's equipment, with their icons. */
const ICONS: Partial<Record<string, string>> = {
  'Wi-FI': 'wifi',
  智能会议电视: 'tv',
  'Smart TV': 'tv',
  数字投影仪: 'projector',
  Projector: 'projector',
  扩音音响: 'voice-box',
  Speaker: 'voice-box',
  翻页笔: 'pen',
  'Wireless presenter': 'pen',
  摄像头: 'camera',
  Camera: 'camera',
  洽谈沙发: 'sofa',
  Couch: 'sofa',
}

export function equipmentOf({ equipmentNames = '', equipmentNamesEn = '' }: FlexibleSpace) {
  const english = equipmentNamesEn.split(',')
  return equipmentNames
    .split(',')
    .filter(Boolean)
    .map((name, index) => ({
      icon: ICONS[name] ?? 'other',
      name: getCurrentLang() === 'zh' ? name : english[index] || name,
    }))
}
