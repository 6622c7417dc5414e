import { expect, it } from 'vitest'
import { Format, PALETTES, RoleFormat } from '@/environment/formats'
import { cardBorderMap } from './cardBorders'
import { barCityLogoMap, headerBackgrounds, headerCityLogoMap, periodOverlayMap } from './homeHeader'
import { levelBadgeMap } from './levelBadges'
import type { PictureMap } from './pictureMap'
import { sharePictureMap } from './sharePictures'
import { tabIconMap } from './tabIcons'

const formats = Object.keys(Format).map((format) => RoleFormat[format as Format])
const times = ['morning', 'afternoon', 'night']
const cities = ['上海', '北京', '成都', '重庆', '杭州', '武汉', '深圳', '苏州', '青岛', '西安']
const levels = ['silber', 'attainSilber', 'golden', 'platinum']
const tabs = ['home', 'home-select', 'code', 'code-select', 'my-center', 'my-center-select']
const headerThemes = ['office_building', 'residence', 'apartment']

/** Pages build these names from the site, its city, the time of day or the member's level. */
it.each<[string, PictureMap, string[]]>([
  [
    'tab icons',
    tabIconMap,
    formats.flatMap((format) => tabs.map((tab) => `nmbtr-model/${format}/${tab}.svg`)),
  ],
  ['levels', levelBadgeMap, levels.flatMap((level) => [`lv_${level}.svg`, `lv_zephra_${level}.svg`])],
  ['shared invitations', sharePictureMap, formats.map((format) => `${format}/wx-share.png`)],
  ['card borders', cardBorderMap, Object.values(PALETTES).map(({ name }) => `card-border-${name}.svg`)],
  ['periods', periodOverlayMap, times.map((time) => `${time}.png`)],
  ['cities over the header', headerCityLogoMap, cities.map((city) => `${city}.svg`)],
  ['cities on the bars', barCityLogoMap, cities.map((city) => `${city}.svg`)],
  ...Object.entries(headerBackgrounds).map(([family, map]): [string, PictureMap, string[]] => [
    `${family} header`,
    map,
    headerThemes.flatMap((theme) => times.map((time) => `${theme}/${time}.jpg`)),
  ]),
])('has a picture for every name of: %s', (_, map, names) => {
  expect(map.keys()).toEqual(expect.arrayContaining(names.map((name) => `./${name}`)))
})
