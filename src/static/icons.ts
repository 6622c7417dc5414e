import { pictureMap } from './pictureMap'

/** Icons that are part of the app. */
export const localIconMap = pictureMap(
  import.meta.glob<string>('./icons/*.svg', { query: '?url', import: 'default', eager: true }),
  './icons',
)
