// @ts-check
/**
 * Makes the shapes of all icons. They come from the icon set or are drawn with the same line width, and can then be
 * moved, joined and cut. A shape is SVG path data for a filled outline in a square, 256 by 256.
 */
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'

/**
 * @typedef {{
 *   transform(...matrix: number[]): Path
 *   stroke(how: { width: number, join: unknown, cap: unknown }): Path
 *   op(other: Path, operation: unknown): Path
 *   simplify(): Path
 *   toCmds(): number[][]
 *   delete(): void
 * }} Path
 * @typedef {{
 *   FromSVGString(data: string): Path
 *   StrokeJoin: { ROUND: unknown }
 *   StrokeCap: { ROUND: unknown }
 *   PathOp: { UNION: unknown, DIFFERENCE: unknown }
 *   MOVE_VERB: number
 *   CONIC_VERB: number
 *   CLOSE_VERB: number
 * }} PathKit
 * @typedef {'thin' | 'light' | 'regular' | 'bold' | 'fill' | 'duotone'} Weight
 * @typedef {{ x: number, y: number }} Point
 * @typedef {Point[]} Segment the points after the segment's start: one for a line, two or three for a curve
 * @typedef {{ start: Point, segments: Segment[], closed: boolean }} Contour
 */

const require = createRequire(import.meta.url)
/** @type {PathKit} */
const kit = await require('pathkit-wasm/bin/pathkit.js')({
  wasmBinary: readFileSync(require.resolve('pathkit-wasm/bin/pathkit.wasm')),
})

/** Line width of the icon set's regular weight. */
const LINE = 16

/**
 * Returns the layers of an icon in the set. Only "duotone" has two: first the pale area, then the lines.
 * @param {string} name
 * @param {Weight} [weight]
 */
export function layers(name, weight = 'regular') {
  const file = weight === 'regular' ? name : `${name}-${weight}`
  const svg = readFileSync(require.resolve(`@phosphor-icons/core/assets/${weight}/${file}.svg`), 'utf8')
  return [...svg.matchAll(/ d="([^"]+)"/g)].map(([, data = '']) => data)
}

/**
 * @param {string} name
 * @param {Weight} [weight]
 */
export const glyph = (name, weight) => layers(name, weight).join('')

/**
 * Turns a line into a shape with round ends.
 * @param {string} data
 * @param {number} [width]
 */
export const line = (data, width = LINE) =>
  edit(data, (path) =>
    path.stroke({ width, join: kit.StrokeJoin.ROUND, cap: kit.StrokeCap.ROUND }).simplify(),
  )

/**
 * @param {number} x
 * @param {number} y
 * @param {number} radius
 */
export const disc = (x, y, radius) =>
  `M${x - radius},${y}a${radius},${radius} 0 1 1 ${2 * radius},0a${radius},${radius} 0 1 1 ${-2 * radius},0Z`

/**
 * @param {string} shape
 * @param {number} scale
 * @param {number} x new position of the square's left edge
 * @param {number} y
 */
export const place = (shape, scale, x, y) =>
  edit(shape, (path) => path.transform(scale, 0, x, 0, scale, y, 0, 0, 1))

/**
 * Scales a shape around the middle of the square.
 * @param {string} shape
 * @param {number} scale
 */
export const zoom = (shape, scale) => place(shape, scale, 128 * (1 - scale), 128 * (1 - scale))

/**
 * Returns the wanted scale, or the largest one at which the shape still fits into the square.
 * @param {string} shape
 * @param {number} wanted
 */
export function fit(shape, wanted) {
  const points = traces(shape).flatMap(({ start, segments }) => [start, ...segments.flat()])
  const reach = Math.max(...points.flatMap(({ x, y }) => [Math.abs(x - 128), Math.abs(y - 128)]))
  return Math.min(wanted, 128 / reach)
}

/**
 * @param {unknown} operation
 * @returns {(first: string, ...others: string[]) => string}
 */
const combine =
  (operation) =>
  (first, ...others) =>
    others.reduce(
      (result, other) => edit(result, (path) => path.op(kit.FromSVGString(other), operation)),
      first,
    )
export const unite = combine(kit.PathOp.UNION)
export const cut = combine(kit.PathOp.DIFFERENCE)

/**
 * Adds a small icon in the lower right corner, with a gap around it.
 * @param {string} shape
 * @param {string} mark in bold, so that both have the same line width
 */
export function marked(shape, mark, scale = 0.56) {
  const corner = 256 * (1 - scale)
  const middle = corner + 128 * scale
  return unite(cut(shape, disc(middle, middle, 128 * scale)), place(mark, scale, corner, corner))
}

/**
 * Returns the points of a line drawing, for formats other than SVG.
 * @param {string} data
 */
export const traces = (data, scale = 1, x = 0, y = 0) =>
  read(kit.FromSVGString(data).transform(scale, 0, x, 0, scale, y, 0, 0, 1))

/**
 * @param {string} data
 * @param {(path: Path) => Path} change
 */
function edit(data, change) {
  const path = change(kit.FromSVGString(data))
  const contours = read(path).filter((contour) => contour.segments.length > 1)
  path.delete()
  return fixDirections(contours).map(write).join('')
}

/**
 * @param {Path} path
 * @returns {Contour[]}
 */
function read(path) {
  /** @type {Contour[]} */
  const contours = []
  for (const [verb, ...numbers] of path.toCmds()) {
    const points = Array.from({ length: Math.floor(numbers.length / 2) }, (_, index) => ({
      x: numbers[2 * index] ?? 0,
      y: numbers[2 * index + 1] ?? 0,
    }))
    const [first] = points
    const contour = contours.at(-1)
    if (!first) {
      if (contour) contour.closed = true
    } else if (verb === kit.MOVE_VERB || !contour)
      contours.push({ start: first, segments: [], closed: false })
    else if (verb === kit.CONIC_VERB) contour.segments.push(arc(end(contour), points, numbers.at(-1) ?? 1))
    else contour.segments.push(points)
  }
  return contours
}

/** @param {Contour} contour */
const end = (contour) => contour.segments.at(-1)?.at(-1) ?? contour.start

/**
 * Converts the arc of a circle into a cubic curve.
 * @param {Point} from
 * @param {Point[]} points
 * @param {number} weight
 * @returns {Segment}
 */
function arc(from, [corner = from, to = from], weight) {
  const reach = (4 * weight) / (3 * (1 + weight))
  const towards = (/** @type {Point} */ point) => ({
    x: point.x + reach * (corner.x - point.x),
    y: point.y + reach * (corner.y - point.y),
  })
  return [towards(from), towards(to), to]
}

/**
 * Reverses outlines where necessary, so that holes stay holes. PathKit's results need the fill rule "evenodd", but
 * fonts only have "nonzero": there a hole must run in the other direction than the outline around it.
 * @param {Contour[]} contours
 */
function fixDirections(contours) {
  const outlines = contours.map((contour) => [contour.start, ...contour.segments.flat()])
  return contours.map((contour, index) => {
    const depth = outlines.filter((other, at) => at !== index && encloses(other, contour.start)).length
    const clockwise = area(outlines[index] ?? []) > 0
    return clockwise === (depth % 2 === 0) ? contour : reverse(contour)
  })
}

/** @param {Point[]} outline */
const area = (outline) =>
  outline.reduce((sum, point, index) => {
    const next = outline[(index + 1) % outline.length] ?? point
    return sum + point.x * next.y - next.x * point.y
  }, 0)

/**
 * @param {Point[]} outline
 * @param {Point} point
 */
const encloses = (outline, point) =>
  outline.filter((a, index) => {
    const b = outline[(index + 1) % outline.length] ?? a
    return a.y > point.y !== b.y > point.y && point.x < a.x + ((point.y - a.y) / (b.y - a.y)) * (b.x - a.x)
  }).length %
    2 ===
  1

/**
 * @param {Contour} contour
 * @returns {Contour}
 */
function reverse(contour) {
  const starts = [contour.start, ...contour.segments.map((segment) => segment.at(-1) ?? contour.start)]
  return {
    ...contour,
    start: end(contour),
    segments: contour.segments
      .map((segment, index) => [...segment.slice(0, -1).reverse(), starts[index] ?? contour.start])
      .reverse(),
  }
}

/** @param {Contour} contour */
const write = ({ start, segments }) =>
  `M${pair(start)}${segments.map((points) => 'LQC'[points.length - 1] + points.map(pair).join(' ')).join('')}Z`

/** @param {Point} point */
const pair = ({ x, y }) => `${Math.round(x * 100) / 100},${Math.round(y * 100) / 100}`
