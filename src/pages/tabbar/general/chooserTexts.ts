import type { Format } from '@/environment/formats'
import { getCurrentLang, t } from '@/lang'

const TEXTS = {
  zh: { searchEntry: '请输入您的地址', currentCity: '当前城市', allCities: '全部城市', select: '选择' },
  en: {
    searchEntry: 'Search by name',
    currentCity: 'Current city',
    allCities: 'All cities',
    select: 'Select',
  },
}

/** What the language packs don't have. */
export const chooserText = (key: keyof typeof TEXTS.zh) => TEXTS[getCurrentLang()][key]

export function formatLabel(format: Format | ''): string {
  switch (format) {
    case 'OFFICE':
      return t('pages.tabbar.general.chooseProject.tabs.officeBuilding')
    case 'APARTMENT':
      return t('pages.tabbar.general.chooseProject.tabs.apartment')
    case 'RESIDENCE':
      return t('pages.tabbar.general.chooseProject.tabs.residence')
    case 'RETAIL':
      return t('pages.tabbar.general.chooseProject.tabs.retail')
    case 'PARKING':
      return t('pages.packageProfile.propertyPayment.parkingSpace.parkingLot')
    default:
      return ''
  }
}

/** Names by which the analytics service knows the formats, in every language. */
export const TRACKED_FORMATS: Record<Format | '', string> = {
  OFFICE: '办公楼',
  APARTMENT: '公寓',
  RESIDENCE: '小区',
  RETAIL: '商场',
  PARKING: '停车场',
  '': '',
}
