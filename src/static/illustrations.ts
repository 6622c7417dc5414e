import { pictureMap } from './pictureMap'

/** Pictures of empty lists, results and waiting states, 4 by 3; the four face-photo examples are square. */
export const illustrationMap = pictureMap(
  import.meta.glob<string>('./img/illustrations/*', { query: '?url', import: 'default', eager: true }),
  './img/illustrations',
)
