import { pictureMap } from './pictureMap'

/** Status time lines: "./first-PENDING.svg" for the current step, white signs for the dots of earlier ones. */
export const timelineMap = pictureMap(
  import.meta.glob<string>('./img/timeline/*.svg', { query: '?url', import: 'default', eager: true }),
  './img/timeline',
)
