import { pictureMap } from './pictureMap'

/** Icons of the static-content host, by folder: most folders hold one format's colours. */
export const cdnIconMap = pictureMap(
  import.meta.glob<string>('./img/icons/**/*.svg', { query: '?url', import: 'default', eager: true }),
  './img/icons',
)
