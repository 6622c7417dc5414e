import { pictureMap } from './pictureMap'

/** Member levels: "./lv_golden.svg", and "./lv_zephra_golden.svg" for the zephra theme. */
export const levelBadgeMap = pictureMap(
  import.meta.glob<string>('./img/levels/*.svg', { query: '?url', import: 'default', eager: true }),
  './img/levels',
)
