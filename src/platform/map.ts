import { askDevice } from './devicePanel'
import type { Coordinates } from './position'
import { openOutside } from './runtime'

/** Coordinates of Chinese maps (GCJ-02). */
export interface MapPoint extends Coordinates {
  name: string
  /** The zoom level, from 5 to 18. Maps in a browser choose their own. */
  scale?: number
}

/** Shows a point on the phone's map. Rejects with "openLocation:fail" if there is no map. */
export async function openMap(point: MapPoint): Promise<void> {
  const answer = await askDevice('map', point, ['opened', 'openLocation:fail'])
  const isOpen = answer === undefined ? openWebMap(point) : answer === 'opened'
  if (!isOpen) throw new Error('openLocation:fail')
}

function openWebMap({ latitude, longitude, name }: MapPoint): boolean {
  const query = new URLSearchParams({ position: `${longitude},${latitude}`, name })
  return openOutside(`https://uri.amap.com/marker?${query}`)
}
