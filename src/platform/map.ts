import { askDevice } from './devicePanel'
import type { Coordinates } from './position'
import { openOutside } from './runtime'

/** In the coordinates of Chinese maps (GCJ-02). */
export interface MapPoint extends Coordinates {
  name: string
  /** How near the map shows it, from 5 to 18. A browser's map finds its own. */
  scale?: number
}

/** Shows a point on the phone's map. Rejects with "openLocation:fail" when there is none. */
export async function openMap(point: MapPoint): Promise<void> {
  const answer = await askDevice('map', point, ['opened', 'openLocation:fail'])
  const isOpen = answer === undefined ? openWebMap(point) : answer === 'opened'
  if (!isOpen) throw new Error('openLocation:fail')
}

function openWebMap({ latitude, longitude, name }: MapPoint): boolean {
  const query = new URLSearchParams({ position: `${longitude},${latitude}`, name })
  return openOutside(`https://uri.amap.com/marker?${query}`)
}
