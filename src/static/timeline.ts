import { pictureMap } from './pictureMap'

/** Icons of status histories: "./first-PENDING.svg" for the current step, white ones for earlier steps. */
export const timelineMap = pictureMap(
  import.meta.glob<string>('./img/timeline/*.svg', { query: '?url', import: 'default', eager: true }),
  './img/timeline',
)
