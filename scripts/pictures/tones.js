// @ts-check
/** Functions that turn a shape into a coloured icon. */
import { WHITE } from './palette.js'
import { disc, fit, glyph, layers, zoom } from './shapes.js'
import { fill, svg } from './svg.js'

/** Makes up for the margin that the icon set leaves around its icons. */
const FULL = 1.06

export const picture = (/** @type {string[]} */ ...content) => svg(256, 256, ...content)

/**
 * @param {string} shape
 * @param {string} color
 */
export const flat = (shape, color, scale = FULL) => picture(fill(zoom(shape, fit(shape, scale)), color))

/**
 * Coloured lines over a pale area.
 * @param {string} name
 * @param {string} color
 * @param {string} [body]
 */
export const toned = (name, color, body = color) => {
  const [pale = '', lines = ''] = layers(name, 'duotone')
  const scale = fit(lines, FULL)
  return picture(fill(zoom(pale, scale), body, body === color ? 0.22 : 1), fill(zoom(lines, scale), color))
}

/**
 * A white icon on a coloured disc.
 * @param {string} shape
 * @param {string} color
 */
export const onDisc = (shape, color, scale = 0.62) =>
  picture(fill(disc(128, 128, 120), color), fill(zoom(shape, scale), WHITE))

/**
 * A coloured icon on a pale disc of the same colour.
 * @param {string} name of an icon in the set, or a shape
 * @param {string} color
 */
export const onTint = (name, color) => {
  const [pale = '', lines = ''] = name.startsWith('M') ? ['', name] : layers(name, 'duotone')
  return picture(
    fill(disc(128, 128, 120), color, 0.12),
    pale && fill(zoom(pale, 0.64), color, 0.25),
    fill(zoom(lines, 0.64), color),
  )
}

/**
 * The icon for the state of a request: white on a disc with a pale rim.
 * @param {string} name
 * @param {string} color
 */
export const state = (name, color) =>
  picture(
    fill(disc(128, 128, 128), color, 0.16),
    fill(disc(128, 128, 104), color),
    fill(zoom(glyph(name, 'bold'), 0.5), WHITE),
  )
