// @ts-check
/** Writes vector animations in the JSON format of Lottie, the app's player. */

/**
 * @typedef {import('./shapes.js').Contour} Contour
 * @typedef {import('./shapes.js').Point} Point
 * @typedef {{ a: 0, k: unknown } | { a: 1, k: unknown[] }} Value
 * @typedef {{ nm: string, ks: Record<string, Value>, [field: string]: unknown }} Layer
 */

const FRAMES_PER_SECOND = 25

/** @param {unknown} k @returns {Value} */
const fixed = (k) => ({ a: 0, k })

/**
 * A value that changes smoothly from one key frame to the next.
 * @param {[frame: number, value: number | number[]][]} keys
 * @returns {Value}
 */
export const moving = (keys) => ({
  a: 1,
  k: keys.map(([t, value], index) => ({
    t,
    s: [value].flat(),
    ...(index < keys.length - 1 && { i: { x: [0.3], y: [1] }, o: { x: [0.5], y: [0] } }),
  })),
})

const tenth = (/** @type {number} */ value) => Math.round(value * 10) / 10

/** @param {Contour} contour */
function path({ start, segments, closed }) {
  const points = [start]
  /** @type {number[][]} */
  const leaving = []
  /** @type {number[][]} */
  const arriving = [[0, 0]]
  const between = (/** @type {Point} */ from, /** @type {Point} */ to) => [
    tenth(to.x - from.x),
    tenth(to.y - from.y),
  ]
  for (const segment of segments) {
    const from = points.at(-1) ?? start
    const to = segment.at(-1) ?? from
    const [first = from, second = first] =
      segment.length === 3 ? segment : segment.length === 2 ? cubicHandles(from, segment) : [from, to]
    leaving.push(between(from, first))
    arriving.push(between(to, second))
    points.push(to)
  }
  leaving.push([0, 0])
  return {
    ty: 'sh',
    ks: fixed({ c: closed, v: points.map(({ x, y }) => [tenth(x), tenth(y)]), i: arriving, o: leaving }),
  }
}

/**
 * Converts a quadratic curve, with one handle, into a cubic one with two.
 * @param {Point} from
 * @param {Point[]} points
 */
const cubicHandles = (from, [handle = from, to = from]) =>
  [from, to].map((end) => ({
    x: end.x + (2 / 3) * (handle.x - end.x),
    y: end.y + (2 / 3) * (handle.y - end.y),
  }))

/** @param {string} color */
const rgb = (color) =>
  [1, 3, 5].map((at) => Math.round((parseInt(color.slice(at, at + 2), 16) / 255) * 1000) / 1000).concat(1)

/** Not transparent, rotated, moved or scaled. */
const UNCHANGED = {
  o: fixed(100),
  r: fixed(0),
  p: fixed([0, 0, 0]),
  a: fixed([0, 0, 0]),
  s: fixed([100, 100, 100]),
}

/**
 * @param {string} name
 * @param {unknown[]} items
 * @param {Record<string, Value>} [change] of the whole layer
 * @returns {Layer}
 */
const shapeLayer = (name, items, change = {}) => ({
  ty: 4,
  nm: name,
  ks: { ...UNCHANGED, ...change },
  shapes: [{ ty: 'gr', it: [...items, { ty: 'tr', ...UNCHANGED, sk: fixed(0), sa: fixed(0) }] }],
})

/**
 * Lines that are drawn gradually, between two frames.
 * @param {string} name
 * @param {Contour[]} contours
 * @param {{ from: number, to: number, width: number, color?: string, change?: Record<string, Value> }} how
 */
export const drawn = (name, contours, { from, to, width, color = '#ffffff', change }) =>
  shapeLayer(
    name,
    [
      ...contours.map(path),
      {
        ty: 'tm',
        s: fixed(0),
        e: moving([
          [from, 0],
          [to, 100],
        ]),
        o: fixed(0),
        m: 1,
      },
      { ty: 'st', c: fixed(rgb(color)), o: fixed(100), w: fixed(width), lc: 2, lj: 2 },
    ],
    change,
  )

/**
 * Lines that are complete from the beginning.
 * @param {string} name
 * @param {Contour[]} contours
 * @param {{ width: number, color: string, change?: Record<string, Value> }} how
 */
export const lined = (name, contours, { width, color, change }) =>
  shapeLayer(
    name,
    [...contours.map(path), { ty: 'st', c: fixed(rgb(color)), o: fixed(100), w: fixed(width), lc: 2, lj: 2 }],
    change,
  )

/**
 * @param {string} name
 * @param {Contour[]} contours
 * @param {string} color
 * @param {Record<string, Value>} [change]
 */
export const filled = (name, contours, color, change) =>
  shapeLayer(name, [...contours.map(path), { ty: 'fl', c: fixed(rgb(color)), o: fixed(100), r: 1 }], change)

/**
 * @param {string} name
 * @param {string} color
 * @param {Record<string, Value>} [change]
 * @returns {Layer}
 */
export const backdrop = (name, color, change = {}) => ({
  ty: 1,
  nm: name,
  ks: { ...UNCHANGED, ...change },
  sc: color,
})

/**
 * @param {string} name
 * @param {number} width
 * @param {number} height
 * @param {number} frames
 * @param {Layer[]} layers the topmost first
 */
export const animation = (name, width, height, frames, layers) =>
  JSON.stringify({
    v: '5.6.3',
    fr: FRAMES_PER_SECOND,
    ip: 0,
    op: frames,
    w: width,
    h: height,
    nm: name,
    ddd: 0,
    assets: [],
    layers: layers.map((layer, index) => ({
      ddd: 0,
      ind: index + 1,
      sr: 1,
      ao: 0,
      ip: 0,
      op: frames,
      st: 0,
      bm: 0,
      ...(layer.ty === 1 && { sw: width, sh: height }),
      ...layer,
    })),
  })
