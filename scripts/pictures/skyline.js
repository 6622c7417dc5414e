// @ts-check
/** Skylines for the header of the home page: one for each group of projects, format and time of day. */
import { area, dot, rect, stroke } from './draw.js'
import { svg } from './svg.js'

/**
 * Draws each skyline as one SVG, painted from back to front: sky and glow, far buildings, haze,
 * nearer buildings, trees, then water or ground. Colours are picked by time of day and mixed with
 * the format's tint, while the family decides on hills, landmarks and water. Rows, trees and
 * reflections draw from one seeded generator, so an added, removed or moved call to it changes
 * whatever is drawn later. The overlays use the same canvas size and no random numbers.
 */
export const WIDTH = 750
export const HEIGHT = 920
const HORIZON = 660

/** @typedef {'morning' | 'afternoon' | 'night'} Time */
/** @typedef {'office_building' | 'residence' | 'apartment'} Format */
/** @typedef {'common' | 'harbour' | 'garden' | 'flagship'} Family */

/**
 * Colours by time of day. `sky` begins at the top and ends at the horizon, `rows` begins with the farthest buildings.
 */
const LIGHT = {
  morning: {
    sky: ['#4f7fb6', '#8db3d6', '#f3d3b8', '#f9e2cc'],
    rows: ['#b9c6d8', '#8fa5c2', '#5f7ba3'],
    tree: '#5b8579',
    water: ['#9db9d2', '#5a7ba3'],
    window: '#f6dcc0',
    glow: '#ffe9cf',
  },
  afternoon: {
    sky: ['#2f74b5', '#5fa0d3', '#a9d1ea', '#dcedf5'],
    rows: ['#a4c4dd', '#6f9cc4', '#41729f'],
    tree: '#4c8a76',
    water: ['#84b6d6', '#3d76a5'],
    window: '#cfe6f4',
    glow: '#ffffff',
  },
  night: {
    sky: ['#121c3d', '#22315f', '#45497f', '#7a6592'],
    rows: ['#3c4674', '#2a3460', '#1b2449'],
    tree: '#1d2f4a',
    water: ['#39427a', '#141c3c'],
    window: '#f6cf83',
    glow: '#c9b4dc',
  },
}

/** The colour that is mixed into a format's buildings, and its share. */
const TINT = { office_building: '#2f6fb0', residence: '#d08a5a', apartment: '#cf7a6c' }
/**
 * skyline() multiplies these shares by 0.35 at night, so a residence's 0.6 becomes 0.21.
 */
const TINT_SHARE = { office_building: 0.24, residence: 0.6, apartment: 0.52 }

/** Random numbers that are the same at every build, so that the pictures don't change. @param {number} seed */
function seededRandom(seed) {
  let state = seed * 2654435761
  return () => {
    // Math.imul keeps the low 32 bits of the product, which a plain multiplication would round
    // away. The sum may exceed 32 bits, but the shifts and XORs cut it back on the next call.
    state = Math.imul(state ^ (state >>> 15), 2246822519) + 374761393
    // The shift by 0 makes the number unsigned. Without it, half of the range would be negative;
    // with it, results run from 0 up to, but not including, 1.
    return ((state ^ (state >>> 13)) >>> 0) / 4294967296
  }
}

/**
 * @param {string} a
 * @param {string} b
 * @param {number} share of b
 */
function mix(a, b, share) {
  // Reads the red, green and blue pairs, so both colours must be written as # and six digits.
  // Mixing #5f7ba3 with 0.24 of #2f6fb0 gives #5378a6: red goes from 95 towards 47 and lands on
  // 83, or 53 in hex. Padding keeps values below 16 at two digits.
  const parts = [1, 3, 5].map((at) => {
    const [from, to] = [parseInt(a.slice(at, at + 2), 16), parseInt(b.slice(at, at + 2), 16)]
    return Math.round(from + (to - from) * share)
      .toString(16)
      .padStart(2, '0')
  })
  return `#${parts.join('')}`
}

/**
 * @param {Format} format
 * @param {number} x
 * @param {number} width
 * @param {number} height
 * @param {number} pick
 */
function outline(format, x, width, height, pick) {
  const top = HORIZON - height
  // Shared end of all outlines: down the right side, back along the bottom and closed, so each
  // roof must end at the right edge. The 30 units below the horizon keep the feet from showing a
  // gap.
  const body = `V${HORIZON + 30}H${x}Z`
  if (format === 'residence')
    return pick < 0.6
      ? `M${x},${top} L${x + width / 2},${top - width * 0.28} L${x + width},${top}${body}`
      : `M${x},${top}H${x + width}${body}`
  if (format === 'apartment')
    return pick < 0.55
      ? `M${x},${top + 18} q0,-18 18,-18 H${x + width - 18} q18,0 18,18 ${body}`
      : `M${x},${top}H${x + width * 0.62}V${top + 26}H${x + width}${body}`
  // Three in ten offices get a slanted roof, two in ten a mast 34 high, and the rest are flat.
  return pick < 0.3
    ? `M${x},${top + width * 0.4} L${x + width},${top}${body}`
    : pick < 0.5
      ? `M${x},${top}H${x + width * 0.45}V${top - 34}H${x + width * 0.55}V${top}H${x + width}${body}`
      : `M${x},${top}H${x + width}${body}`
}

/**
 * @param {{ random: () => number, format: Format, color: string, window: string, night: boolean, low: number, high: number, wide: number, detail: number }} how
 */
function row({ random, format, color, window, night, low, high, wide, detail }) {
  let drawing = ''
  // Starts 20 to 60 units outside the picture and goes on until a building would begin past the
  // right edge, so that the row fills the full width.
  for (let x = -20 - random() * 40; x < WIDTH;) {
    const width = Math.round(wide * (0.75 + random() * 0.6))
    // The exponent favours low buildings: a random 0.5 becomes about 0.41, so a range of 120 to
    // 330 gives 205 instead of 225.
    const height = Math.round(low + (high - low) * random() ** 1.3)
    const shade = mix(color, '#ffffff', random() * 0.07)
    drawing += area(outline(format, Math.round(x), width, height, random()), shade)
    if (detail) {
      const [stepX, stepY] = format === 'office_building' ? [14, 16] : [20, 24]
      // Windows keep clear of the walls, the roof and the ground; a building up to 36 high gets
      // none. At night fewer are drawn, with varying strength, and each takes one more random
      // number. So morning and afternoon share their shapes, while night departs from them after
      // the first windows.
      for (let wx = x + 10; wx < x + width - 12; wx += stepX)
        for (let wy = HORIZON - height + 28; wy < HORIZON - 8; wy += stepY)
          if (random() < (night ? 0.42 : 0.7))
            drawing += `<rect x="${Math.round(wx)}" y="${wy}" width="${stepX * 0.45}" height="${stepY * 0.45}" fill="${window}" fill-opacity="${(night ? 0.35 + random() * 0.6 : 0.28) * detail}"/>`
    }
    // The next building overlaps by up to 2 units or leaves a gap of up to 6.
    x += width + random() * 8 - 2
  }
  return drawing
}

/**
 * @param {() => number} random
 * @param {string} color
 * @param {number} count
 * @param {number} y
 */
function trees(random, color, count, y) {
  return Array.from({ length: count }, (_, index) => {
    // Each tree has its own slot, which prevents bunches: with 15 trees a slot is 50 wide, and the
    // tree at index 3 stands between 150 and 200.
    const x = ((index + random()) * WIDTH) / count
    const size = 18 + random() * 20
    return (
      rect(Math.round(x - 2), Math.round(y - size), 4, Math.round(size + 6), 2, mix(color, '#000000', 0.18)) +
      `<ellipse cx="${Math.round(x)}" cy="${Math.round(y - size)}" rx="${Math.round(size * 0.72)}" ry="${Math.round(size)}" fill="${mix(color, '#ffffff', random() * 0.08)}"/>`
    )
  }).join('')
}

const hill = (/** @type {string} */ color, /** @type {number} */ top, /** @type {number} */ shift) =>
  area(
    `M0,${top + 60} C${140 + shift},${top - 40} ${250 + shift},${top - 10} ${380},${top + 40} S${600 + shift},${top - 60} 750,${top + 20} V${HORIZON + 40} H0Z`,
    color,
  )

/**
 * What only one group of projects has in its pictures.
 * @type {Record<Family, (color: string, light: string) => string>}
 */
const LANDMARK = {
  // The order of these keys is part of the seed in skyline(), so changing it changes the pictures.
  common: () => '',
  garden: () => '',
  harbour: (color) =>
    stroke(`M-20,${HORIZON - 8} H770`, color, 9) +
    rect(196, HORIZON - 170, 14, 210, 3, color) +
    rect(540, HORIZON - 170, 14, 210, 3, color) +
    stroke(
      `M-60,${HORIZON - 20} Q120,${HORIZON - 30} 203,${HORIZON - 166} Q375,${HORIZON + 60} 547,${HORIZON - 166} Q630,${HORIZON - 30} 810,${HORIZON - 20}`,
      color,
      5,
    ) +
    Array.from({ length: 15 }, (_, index) => {
      const x = 227 + index * 21.3
      // Follows the cable's curve, so that the hangers end on it: 53 above the horizon in the
      // middle, at x = 375, and 166 at the towers, 172 to either side.
      const reach = ((x - 375) / 172) ** 2
      return stroke(`M${Math.round(x)},${HORIZON - 10} V${Math.round(HORIZON - 53 - 113 * reach)}`, color, 2)
    }).join(''),
  // Two towers joined by a footbridge. Its underside is 184 above the horizon, just what the
  // tallest office of the near row can reach with its mast.
  flagship: (color, light) =>
    area(
      `M300,${HORIZON + 30} V${HORIZON - 330} Q304,${HORIZON - 420} 362,${HORIZON - 440} V${HORIZON + 30}Z`,
      color,
    ) +
    area(
      `M382,${HORIZON + 30} V${HORIZON - 380} Q440,${HORIZON - 360} 444,${HORIZON - 270} V${HORIZON + 30}Z`,
      mix(color, '#ffffff', 0.1),
    ) +
    rect(362, HORIZON - 200, 20, 16, 0, color) +
    [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11]
      .map((floor) =>
        stroke(
          `M312,${HORIZON - 310 + floor * 26} H350 M394,${HORIZON - 310 + floor * 26} H432`,
          light,
          3,
          'stroke-opacity="0.55"',
        ),
      )
      .join(''),
}

/**
 * @param {Family} family
 * @param {Format} format
 * @param {Time} time
 */
export function skyline(family, format, time) {
  const light = LIGHT[time]
  const night = time === 'night'
  const families = Object.keys(LANDMARK)
  // There are fewer than 7 formats, so each pair of family and format has its own seed, from 3 to
  // 26. The time is left out, which gives all three times the same far row.
  const random = seededRandom(families.indexOf(family) * 7 + Object.keys(TINT).indexOf(format) + 3)
  const tint = (/** @type {string} */ color, share = TINT_SHARE[format] * (night ? 0.35 : 1)) =>
    mix(color, TINT[format], share)
  const [far = '', middle = '', near = ''] = light.rows.map((color) => tint(color))
  const tall = { office_building: 1, apartment: 0.8, residence: 0.56 }[format]
  const water = family === 'harbour' || family === 'flagship'
  const common = { random, format, window: light.window, night }
  const [sky1 = '', sky2 = '', sky3 = '', sky4 = ''] = light.sky.map((color, index) =>
    mix(color, TINT[format], index < 2 ? 0.1 : 0.05),
  )
  // Arguments are evaluated in order, so this list fixes both the layers and the sequence of
  // random numbers.
  return svg(
    WIDTH,
    HEIGHT,
    `<defs><linearGradient id="sky" x2="0" y2="1"><stop stop-color="${sky1}"/><stop offset=".4" stop-color="${sky2}"/><stop offset=".78" stop-color="${sky3}"/><stop offset="1" stop-color="${sky4}"/></linearGradient>`,
    `<linearGradient id="haze" x2="0" y2="1"><stop offset=".3" stop-color="${sky4}" stop-opacity="0"/><stop offset="1" stop-color="${sky4}" stop-opacity=".55"/></linearGradient>`,
    `<linearGradient id="water" x2="0" y2="1"><stop stop-color="${tint(light.water[0] ?? '', 0.14)}"/><stop offset="1" stop-color="${tint(light.water[1] ?? '', 0.14)}"/></linearGradient>`,
    `<radialGradient id="glow"><stop stop-color="${light.glow}" stop-opacity=".8"/><stop offset=".35" stop-color="${light.glow}" stop-opacity=".36"/><stop offset=".7" stop-color="${light.glow}" stop-opacity=".09"/><stop offset="1" stop-color="${light.glow}" stop-opacity="0"/></radialGradient></defs>`,
    rect(0, 0, WIDTH, HORIZON + 40, 0, 'url(#sky)'),
    dot(
      { morning: 600, afternoon: 180, night: 560 }[time],
      { morning: 520, afternoon: 330, night: 560 }[time],
      300,
      'url(#glow)',
    ),
    family === 'garden' ? hill(mix(far, sky4, 0.45), 430, 0) + hill(mix(far, sky4, 0.15), 500, -90) : '',
    row({ ...common, color: far, low: 120 * tall, high: 330 * tall, wide: 62, detail: 0 }),
    rect(0, 300, WIDTH, HORIZON - 260, 0, 'url(#haze)'),
    row({ ...common, color: middle, low: 80 * tall, high: 270 * tall, wide: 84, detail: 0.7 }),
    family === 'flagship' ? LANDMARK.flagship(tint(light.rows[2] ?? ''), light.window) : '',
    family === 'garden'
      ? ''
      : row({ ...common, color: near, low: 40 * tall, high: 150 * tall, wide: 110, detail: 1 }),
    trees(
      random,
      tint(light.tree, 0.08),
      { common: 15, garden: 20, harbour: 7, flagship: 12 }[family],
      HORIZON + 14,
    ),
    family === 'harbour' ? LANDMARK.harbour(mix(near, '#000000', 0.12), '') : '',
    water
      ? rect(0, HORIZON + 16, WIDTH, HEIGHT - HORIZON, 0, 'url(#water)') +
          Array.from({ length: 26 }, () =>
            rect(
              Math.round(random() * 700),
              Math.round(HORIZON + 30 + random() * 220),
              Math.round(30 + random() * 90),
              3,
              1.5,
              light.window,
              `fill-opacity="${night ? 0.22 : 0.3}"`,
            ),
          ).join('')
      : area(
          `M0,${HORIZON + 8} Q375,${HORIZON - 14} 750,${HORIZON + 8} V${HEIGHT} H0Z`,
          mix(tint(light.tree, 0.08), '#000000', 0.1),
        ) +
          area(
            `M0,${HORIZON + 90} Q300,${HORIZON + 30} 750,${HORIZON + 110} V${HEIGHT} H0Z`,
            mix(tint(light.tree, 0.08), '#000000', 0.2),
          ) +
          trees(
            random,
            mix(tint(light.tree, 0.08), '#000000', 0.3),
            family === 'garden' ? 10 : 6,
            HORIZON + 126,
          ),
  )
}

/**
 * Drawn around its own origin with a flat base at y = 20, so a cloud of size 1.5 at y = 250 rests
 * on 280.
 */
const cloud = (/** @type {number} */ x, /** @type {number} */ y, /** @type {number} */ size) =>
  `<path transform="translate(${x} ${y}) scale(${size})" fill="#fff" d="M-60,20 a22,22 0 0 1 4,-43 a34,34 0 0 1 62,-14 a28,28 0 0 1 46,18 a20,20 0 0 1 6,39Z"/>`

/** Clouds, or the moon and stars. The home page shows them over the skyline. */
export const overlays = {
  morning: svg(WIDTH, HEIGHT, cloud(560, 250, 1.5), cloud(170, 340, 1.1), cloud(660, 420, 0.8)),
  afternoon: svg(WIDTH, HEIGHT, cloud(590, 270, 1.25), cloud(130, 430, 0.8), cloud(400, 400, 0.55)),
  night: svg(
    WIDTH,
    HEIGHT,
    area('M604,196 a46,46 0 1 0 42,66 a38,38 0 0 1 -42,-66Z', '#fdf1d0'),
    ...[
      [80, 250, 3],
      [150, 180, 2],
      [232, 300, 2.5],
      [300, 210, 2],
      [372, 268, 3],
      [446, 190, 2],
      [508, 320, 2.5],
      [690, 330, 2],
      [710, 150, 2.5],
      [560, 130, 2],
      [40, 350, 2],
      [420, 380, 2],
    ].map(([x = 0, y = 0, radius = 2]) => dot(x, y, radius, '#ffffff')),
  ),
}
