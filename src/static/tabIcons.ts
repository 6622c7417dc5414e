import { pictureMap } from './pictureMap'

/** The tab bar's icons as SVG text, by format: "./nmbtr-model/residence/home-select.svg". */
export const tabIconMap = pictureMap(
  import.meta.glob<string>(
    ['./img/icons/nmbtr-model/*/{home,code,my-center}*.svg', './img/icons/zephra/{logo,passcode,my}_*.svg'],
    { query: '?raw', import: 'default', eager: true },
  ),
  './img/icons',
)
