// @ts-check
/** The logos of VELMORA+ and of the theme Zephra. */
import { word } from './letters.js'
import { line } from './shapes.js'
import { fill, svg } from './svg.js'

const NAVY = '#1f3a5f'
const CARAMEL = '#c87035'

/** The V of the logo without the name, 100 wide and 90 high. */
export const mark = (left = NAVY, right = CARAMEL) =>
  `<path fill="${left}" d="M0,0H28L58,62L45,90Z"/><path fill="${right}" d="M100,0H74L52,45L64,72Z"/>`

/**
 * The V and the name in one row, 100 high.
 * @param {string} [left]
 * @param {string} [right]
 */
export function logo(left = NAVY, right = CARAMEL) {
  const name = word('VELMORA', 54, 15, 36)
  const plus = word('+', 54, 15)
  return {
    width: 136 + name.width + 14 + plus.width,
    drawing: `<g transform="translate(2 5)">${mark(left, right)}</g><g transform="translate(132 23)">${fill(name.shape, left)}<g transform="translate(${name.width + 14} -10)">${fill(plus.shape, right)}</g></g>`,
  }
}

/** @param {ReturnType<typeof logo>} logo */
export const logoPicture = ({ width, drawing }) => svg(Math.ceil(width + 4), 100, drawing)

export const zephraMark = line('M64,64 H192 L64,192 H192', 24)

/** @param {string} color */
export function zephraName(color) {
  const { width, shape } = word('ZEPHRA', 60, 13, 44)
  return svg(Math.ceil(width + 12), 72, `<g transform="translate(6 6)">${fill(shape, color)}</g>`)
}
