// @ts-check
/** Functions that write single SVG elements, and the colours of the illustrations. */

/** Soft colours that suit every theme. */
export const SOFT = {
  haze: '#eef2f9',
  mist: '#e1e7f2',
  cloud: '#cfd8e8',
  steel: '#a9b6cf',
  slate: '#7685a6',
  deep: '#4d5a7a',
  white: '#ffffff',
  peach: '#f6cba6',
  amber: '#eea76b',
  sky: '#b4caee',
  blue: '#7b9cd6',
  skin: '#f7d3b8',
  hair: '#57607a',
  green: '#7fbf8a',
  red: '#e58a7b',
  gold: '#f0bf62',
}

/**
 * @param {number} x
 * @param {number} y
 * @param {number} width
 * @param {number} height
 * @param {number} radius
 * @param {string} color
 * @param {string} [more] further attributes
 */
export const rect = (x, y, width, height, radius, color, more = '') =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${color}"${more && ` ${more}`}/>`

/**
 * @param {number} x
 * @param {number} y
 * @param {number} radius
 * @param {string} color
 */
export const dot = (x, y, radius, color) => `<circle cx="${x}" cy="${y}" r="${radius}" fill="${color}"/>`

/**
 * @param {string} data
 * @param {string} color
 */
export const area = (data, color) => `<path d="${data}" fill="${color}"/>`

/**
 * @param {string} data
 * @param {string} color
 * @param {number} [width]
 * @param {string} [more]
 */
export const stroke = (data, color, width = 6, more = '') =>
  `<path d="${data}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"${more && ` ${more}`}/>`

/**
 * Moves content to a point, and scales it.
 * @param {number} x
 * @param {number} y
 * @param {number} scale
 * @param {...string} content
 */
export const at = (x, y, scale, ...content) =>
  `<g transform="translate(${x} ${y})${scale === 1 ? '' : ` scale(${scale})`}">${content.join('')}</g>`

/**
 * Rotates content around a point.
 * @param {number} degrees
 * @param {number} x
 * @param {number} y
 * @param {...string} content
 */
export const tilt = (degrees, x, y, ...content) =>
  `<g transform="rotate(${degrees} ${x} ${y})">${content.join('')}</g>`

/**
 * Bars that stand for lines of text.
 * @param {number} x
 * @param {number} y
 * @param {number[]} widths
 * @param {string} [color]
 */
export const lines = (x, y, widths, color = SOFT.mist, gap = 18, thick = 7) =>
  widths.map((width, index) => rect(x, y + index * gap, width, thick, thick / 2, color)).join('')
