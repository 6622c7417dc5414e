import { FTUE_BACKGROUND_COLOR, FTUE_FORMAT, ratioNumber } from '@/environment/firstRun'

const animations = import.meta.glob<object>(
  '/src/static/animations/{office,apartment,residence}-{tall,short}.json',
  { import: 'default', eager: true },
)

const { OFFICE, RESIDENCE, RETAIL } = FTUE_BACKGROUND_COLOR

const SCENES = new Map<string, { name: string; color: string }>([
  [FTUE_FORMAT.OFFICE, { name: 'office', color: OFFICE }],
  [FTUE_FORMAT.PARKING, { name: 'office', color: OFFICE }],
  [FTUE_FORMAT.APARTMENT, { name: 'apartment', color: RESIDENCE }],
  [FTUE_FORMAT.RESIDENCE, { name: 'residence', color: RESIDENCE }],
])

/**
 * Returns the animation for a format and the proportions of the screen. Malls and unknown formats only have a colour.
 */
export function loadingScene(format: string, heightToWidth: number): { color: string; animation?: object } {
  const scene = SCENES.get(format)
  if (!scene) return { color: RETAIL }
  const size = heightToWidth >= ratioNumber ? 'tall' : 'short'
  return { color: scene.color, animation: animations[`/src/static/animations/${scene.name}-${size}.json`] }
}
