import { pictureMap } from './pictureMap'

/** Dashed frames that stretch to the size of their card: "./card-border-residence.svg". */
export const cardBorderMap = pictureMap(
  import.meta.glob<string>('./img/parking/card-border-*.svg', {
    query: '?url',
    import: 'default',
    eager: true,
  }),
  './img/parking',
)
