// @ts-check
/** The objects in the illustrations. Each one stands on the line y = 0, or floats with its middle at 0,0. */
import { SOFT, area, at, dot, lines, rect, stroke, tilt } from './draw.js'
import { glyph } from './shapes.js'

/**
 * Builds small pictures as strings of SVG markup. A subject joins the results of the drawing
 * helpers with plus signs, and since SVG paints in document order, a later piece covers an earlier
 * one, so the order of the terms is the order of depth. The y axis points down, which is why
 * things standing on the ground have negative heights. Arguments such as content, letter, plate
 * and cover are ready markup put in at a fixed depth. Some subjects reuse others, as crowd does
 * person and coins does coin. Nothing is kept between calls; the colours below are the shared
 * palette.
 */
const {
  haze,
  mist,
  cloud,
  steel,
  slate,
  deep,
  white,
  peach,
  amber,
  sky,
  blue,
  skin,
  hair,
  green,
  red,
  gold,
} = SOFT

/** @param {string} content drawn on a screen of 92 by 150 */
export const phone = (content) =>
  rect(-56, -190, 112, 190, 20, slate) +
  rect(-50, -184, 100, 178, 15, white) +
  rect(-14, -178, 28, 5, 2.5, cloud) +
  at(0, -92, 1, content)

/**
 * The content is moved to 0,-98, so the default lines start at -98 - 26 = -124, next to the first
 * tick box at -126. Lines and boxes both step by 28 and must keep the same step to stay paired.
 * The boxes are drawn whatever the content is, so other content has to leave x from -44 to -32
 * free.
 */
export const clipboard = (content = lines(-26, -26, [70, 70, 44], mist, 28)) =>
  rect(-72, -192, 144, 192, 16, amber) +
  rect(-60, -178, 120, 166, 8, white) +
  rect(-30, -204, 60, 28, 10, slate) +
  dot(0, -192, 5, white) +
  [0, 1, 2].map((row) => rect(-44, -126 + row * 28, 12, 12, 4, row === 2 ? mist : sky)).join('') +
  at(0, -98, 1, content)

/**
 * The torn lower edge is drawn from right to left in six slanted pieces. Five are 19.3 wide and
 * the last is 19.5, which makes 116, the full width, so the outline closes on the left side
 * without a step. The coloured head repeats the upper corners of the paper, so a change to one has
 * to be made in both.
 */
export const receipt = (color = blue) =>
  area(
    'M-58,-186 a12,12 0 0 1 12,-12 h92 a12,12 0 0 1 12,12 V0 l-19.3,-14 l-19.3,14 l-19.3,-14 l-19.3,14 l-19.3,-14 l-19.5,14Z',
    white,
  ) +
  area('M-58,-150 V-186 a12,12 0 0 1 12,-12 h92 a12,12 0 0 1 12,12 V-150Z', color) +
  stroke('M-10,-184 l10,12 l10,-12 M0,-172 v16 M-9,-168 h18 M-9,-161 h18', white, 4) +
  lines(-38, -128, [50, 76, 76], mist, 22) +
  rect(-38, -50, 34, 9, 4.5, peach) +
  rect(10, -50, 28, 9, 4.5, amber)

/**
 * The order makes the letter look tucked in: the open flap lies at the back, then comes the paper,
 * then its content, and the pocket last, covering the lower part of the paper. Content too far
 * down disappears behind the pocket.
 */
export const openEnvelope = (letter = lines(-36, -30, [72, 52], mist)) =>
  area('M-86,-20 L-10,-84 a16,16 0 0 1 20,0 L86,-20Z', blue) +
  rect(-62, -112, 124, 148, 10, white) +
  at(0, -22, 1, letter) +
  area('M-86,-20 L-14,30 a24,24 0 0 0 28,0 L86,-20 V62 a14,14 0 0 1 -14,14 H-72 a14,14 0 0 1 -14,-14Z', sky) +
  area('M-82,72 L-20,26 a24,24 0 0 0 40,0 L82,72 a14,14 0 0 1 -10,4 H-72 a14,14 0 0 1 -10,-4Z', '#c9d9f4')

/**
 * The amber piece is the shaded right side and follows the right edge of the peach body, so both
 * paths must change together. The body ends at 40 + 16 + 10 = 66, where the clapper's half disc
 * begins.
 */
export const bell = () =>
  rect(-7, -84, 14, 20, 7, slate) +
  area('M-58,40 V-14 a58,58 0 0 1 116,0 V40 l14,16 a6,6 0 0 1 -5,10 H-67 a6,6 0 0 1 -5,-10Z', peach) +
  area('M10,-71 a58,58 0 0 1 48,57 V40 l14,16 a6,6 0 0 1 -5,10 H34 V-14 a60,60 0 0 0 -24,-57Z', amber) +
  area('M-20,66 a20,20 0 0 0 40,0Z', slate)

/**
 * The peach bubble is painted second and overlaps the blue one from x -4 to 46. The white dots end
 * at y -31, above its top edge at -18, so they stay visible.
 */
export const bubbles = () =>
  area(
    'M-90,-66 a16,16 0 0 1 16,-16 h104 a16,16 0 0 1 16,16 v56 a16,16 0 0 1 -16,16 h-74 l-24,22 v-22 h-6 a16,16 0 0 1 -16,-16Z',
    sky,
  ) +
  [-52, -22, 8].map((x) => dot(x, -38, 7, white)).join('') +
  area(
    'M90,-2 a16,16 0 0 0 -16,-16 h-62 a16,16 0 0 0 -16,16 v40 a16,16 0 0 0 16,16 h42 l20,20 v-20 a16,16 0 0 0 16,-16Z',
    peach,
  ) +
  lines(14, 8, [54, 34], white, 18)

/**
 * The outline is centred on 0,0, so a ticket can be turned about its own middle. The two side arcs
 * of radius 18 have the sweep flag 0, which bends them inwards as notches; with 1 they would bulge
 * out.
 */
const ticketShape = (/** @type {string} */ color) =>
  area(
    'M-88,-48 a10,10 0 0 1 10,-10 H78 a10,10 0 0 1 10,10 v30 a18,18 0 0 0 0,36 v30 a10,10 0 0 1 -10,10 H-78 a10,10 0 0 1 -10,-10 v-30 a18,18 0 0 0 0,-36Z',
    color,
  )
/**
 * The marks are inside the same group as the front ticket, so they shift and turn with it. The
 * dash pattern repeats every 14 units, which gives seven marks on the 90 units from -44 to 46.
 */
export const tickets = () =>
  tilt(-14, 0, 0, at(-8, -26, 1, ticketShape(sky))) +
  tilt(
    6,
    0,
    0,
    at(
      4,
      14,
      1,
      ticketShape(peach) +
        stroke('M-34,-44 V46', white, 5, 'stroke-dasharray="1 13"') +
        stroke('M36,-22 L2,22', white, 8) +
        dot(4, -14, 9, white) +
        dot(34, 14, 9, white),
    ),
  )

/**
 * The centre is one radius above the ground, so the tyre touches y = 0 at any size: with 22 it
 * reaches from -44 to 0.
 */
const wheel = (/** @type {number} */ x, /** @type {number} */ radius = 22) =>
  dot(x, -radius, radius, deep) + dot(x, -radius, radius * 0.45, mist)

/**
 * The shade is a strip over the lower body and does not follow the colour: its default goes with
 * the default blue, so another colour needs its own shade. The body ends at y -18, and the wheels,
 * painted last, bridge the gap to the ground.
 */
export const car = (color = blue, shade = '#668acb') =>
  area('M-58,-66 L-36,-104 a16,16 0 0 1 14,-8 H26 a16,16 0 0 1 13,7 L66,-66Z', color) +
  area('M-42,-68 L-26,-96 a8,8 0 0 1 7,-4 h15 v32Z M6,-100 h17 a8,8 0 0 1 7,4 L48,-68 H6Z', haze) +
  area('M-104,-40 a28,28 0 0 1 28,-28 H66 q38,6 38,34 v8 a8,8 0 0 1 -8,8 H-96 a8,8 0 0 1 -8,-8Z', color) +
  area('M-104,-36 H104 v10 a8,8 0 0 1 -8,8 H-96 a8,8 0 0 1 -8,-8Z', shade) +
  rect(88, -50, 14, 9, 4, gold) +
  rect(-103, -50, 10, 9, 4, red) +
  wheel(-56) +
  wheel(58)

/** The front of a car. @param {string} plate drawn on the number plate */
export const carFront = (plate = '') =>
  area('M-62,-96 L-48,-138 a18,18 0 0 1 17,-12 H31 a18,18 0 0 1 17,12 L62,-96Z', blue) +
  area('M-48,-98 L-36,-130 a8,8 0 0 1 8,-6 H28 a8,8 0 0 1 8,6 L48,-98Z', haze) +
  rect(-80, -20, 30, 26, 8, deep) +
  rect(50, -20, 30, 26, 8, deep) +
  rect(-84, -100, 168, 90, 26, blue) +
  rect(-96, -112, 24, 16, 8, '#668acb') +
  rect(72, -112, 24, 16, 8, '#668acb') +
  dot(-58, -70, 13, white) +
  dot(58, -70, 13, white) +
  rect(-30, -76, 60, 12, 6, '#668acb') +
  rect(-38, -48, 76, 28, 6, white) +
  plate

/**
 * The door is painted after the peach stripe and so interrupts it. Its dividing line at 76 is the
 * middle of the door, 54 + 44 / 2.
 */
export const bus = () =>
  rect(-112, -132, 224, 116, 20, amber) +
  rect(-112, -54, 224, 14, 0, peach) +
  [-94, -46, 2].map((x) => rect(x, -114, 40, 42, 8, haze)).join('') +
  rect(54, -114, 44, 84, 8, haze) +
  stroke('M76,-112 V-32', amber, 4) +
  rect(-118, -112, 8, 26, 4, slate) +
  wheel(-62) +
  wheel(36)

export const busStop = () =>
  rect(-4, -160, 8, 160, 4, steel) +
  rect(-30, -176, 60, 60, 14, blue) +
  rect(-16, -162, 32, 26, 6, white) +
  dot(-9, -132, 4, white) +
  dot(9, -132, 4, white) +
  rect(-22, -8, 44, 8, 4, steel)

/**
 * The arm turns about -84,-92, the middle of its left end, so that end stays in place whether open
 * or closed. The post is painted afterwards and covers the pivot. The lamp follows the same flag
 * as the angle.
 */
export const barrier = (open = false) =>
  tilt(
    open ? -58 : 0,
    -84,
    -92,
    rect(-84, -100, 190, 16, 8, white) +
      [0, 1, 2, 3].map((step) => rect(-52 + step * 42, -100, 20, 16, 0, red)).join(''),
  ) +
  rect(-106, -118, 40, 118, 10, slate) +
  rect(-96, -106, 20, 14, 5, open ? green : red) +
  rect(-114, -8, 56, 8, 4, deep)

export const parkingSign = () =>
  rect(-5, -100, 10, 100, 5, steel) +
  rect(-48, -190, 96, 96, 22, blue) +
  stroke('M-14,-116 V-168 h16 a16,16 0 0 1 0,32 h-16', white, 11) +
  rect(-24, -8, 48, 8, 4, steel)

/** @param {number} open number of the open door, 0 to 5, or -1 for none */
export const lockers = (open = -1) =>
  rect(-96, -186, 192, 180, 12, slate) +
  rect(-84, -8, 20, 8, 2, deep) +
  rect(64, -8, 20, 8, 2, deep) +
  [0, 1, 2, 3, 4, 5]
    .map((door) => {
      // Doors are numbered row by row, three to a row. Door 4 is in column 1 and row 1, so x = -86
      // + 59 = -27 and y = -176 + 82 = -94. The steps of 59 and 82 leave gaps of 5 and 6 around
      // doors of 54 by 76.
      const [x, y] = [-86 + (door % 3) * 59, -176 + Math.floor(door / 3) * 82]
      if (door === open)
        return (
          rect(x, y, 54, 76, 6, deep) +
          rect(x + 14, y + 38, 26, 28, 4, peach) +
          rect(x + 24, y + 38, 6, 28, 0, amber) +
          area(`M${x + 54},${y + 2} l22,10 v64 l-22,-2Z`, sky)
        )
      // Alternating by door number gives a chequered pattern because a row has an odd number of
      // doors; with an even number the colours would line up in columns.
      return (
        rect(x, y, 54, 76, 6, door % 2 ? '#c3d4f1' : sky) +
        lines(x + 14, y + 12, [26, 26], blue, 8, 4) +
        dot(x + 44, y + 42, 4, deep)
      )
    })
    .join('')

/**
 * The body is painted twice: the white one underneath keeps the half-transparent blue the same
 * light tint on any background.
 */
export const robot = () =>
  stroke('M0,-170 V-190', slate, 6) +
  dot(0, -194, 9, amber) +
  rect(-60, -172, 120, 84, 30, sky) +
  rect(-44, -154, 88, 50, 22, deep) +
  dot(-18, -130, 8, white) +
  dot(18, -130, 8, white) +
  stroke('M-9,-116 q9,7 18,0', white, 4) +
  rect(-72, -146, 12, 32, 6, steel) +
  rect(60, -146, 12, 32, 6, steel) +
  rect(-48, -80, 96, 66, 22, white) +
  rect(-48, -80, 96, 66, 22, sky, 'fill-opacity="0.55"') +
  area('M0,-32 c-26,-14 -16,-34 0,-24 c16,-10 26,10 0,24Z', amber) +
  stroke('M-52,-62 q-22,8 -20,34 M52,-62 q22,8 20,34', steel, 12) +
  rect(-36, -14, 26, 14, 6, slate) +
  rect(10, -14, 26, 14, 6, slate)

/**
 * An empty content falls back to the grid of twelve days, so an empty string cannot give a blank
 * page. Given content is not moved, unlike that of the clipboard, and uses the calendar's own
 * coordinates. The marked day 6 is in column 2 and row 1, at 4,-74.
 */
export const calendar = (content = '') =>
  rect(-84, -160, 168, 160, 18, cloud) +
  rect(-84, -166, 168, 158, 18, white) +
  area('M-84,-122 V-148 a18,18 0 0 1 18,-18 H66 a18,18 0 0 1 18,18 V-122Z', amber) +
  rect(-50, -182, 12, 32, 6, slate) +
  rect(38, -182, 12, 32, 6, slate) +
  (content ||
    Array.from({ length: 12 }, (_, day) =>
      rect(-64 + (day % 4) * 34, -104 + Math.floor(day / 4) * 30, 24, 20, 6, day === 6 ? peach : mist),
    ).join(''))

/**
 * The figure in the photo ends at y 44, the lower edge of the photo (-24 + 68), so it looks cut
 * off by the frame. The darker card below shows as a rim of 6.
 */
export const idCard = (tone = sky) =>
  rect(-102, -66, 204, 132, 16, cloud) +
  rect(-102, -72, 204, 132, 16, white) +
  area('M-102,-40 V-56 a16,16 0 0 1 16,-16 H86 a16,16 0 0 1 16,16 V-40Z', tone) +
  rect(-84, -24, 64, 68, 10, haze) +
  dot(-52, -2, 14, steel) +
  area('M-76,44 a24,26 0 0 1 48,0Z', steel) +
  lines(0, -18, [80, 58, 70], mist, 22)

export const house = () =>
  area('M-78,-100 H78 V-10 a10,10 0 0 1 -10,10 H-68 a10,10 0 0 1 -10,-10Z', white) +
  area('M-100,-96 L-12,-170 a18,18 0 0 1 24,0 L100,-96 a8,8 0 0 1 -5,14 H-95 a8,8 0 0 1 -5,-14Z', amber) +
  rect(-18, -58, 36, 58, 8, blue) +
  dot(10, -28, 3.5, white) +
  rect(-62, -64, 30, 30, 6, sky) +
  rect(32, -64, 30, 30, 6, sky) +
  dot(0, -122, 13, haze)

/**
 * Three columns of windows share the width between margins of 10. At 76 the step is (76 - 34) / 2
 * = 21, giving x -28, -7 and 14. Below a width of 62 the windows overlap. Every fourth window is
 * lit, and as a row has three, the lit ones change column from floor to floor.
 */
export const tower = (color = sky, width = 76, floors = 6) =>
  rect(-width / 2, -floors * 26 - 24, width, floors * 26 + 24, 8, color) +
  Array.from({ length: floors * 3 }, (_, window) =>
    rect(
      -width / 2 + 10 + (window % 3) * ((width - 20 - 14) / 2),
      -floors * 26 - 10 + Math.floor(window / 3) * 26,
      14,
      14,
      3,
      window % 4 === 1 ? gold : white,
    ),
  ).join('')

/**
 * The neck is painted over the shirt and the head over the neck, which hides both joins; the hair
 * has to come last to cover the top of the head.
 */
export const person = (shirt = blue, hairColor = hair) =>
  area('M-34,0 V-34 a34,32 0 0 1 68,0 V0Z', shirt) +
  rect(-9, -76, 18, 22, 8, skin) +
  dot(0, -92, 24, skin) +
  area('M-26,-88 a26,30 0 1 1 52,-2 q-17,0 -25,-11 q-9,12 -27,13Z', hairColor)

/**
 * The back row comes first so that the front row covers it. The added strip is measured before
 * scaling: for y -46 and scale 0.72 the ground is 63.9 units below the feet. It starts 1 unit
 * higher to hide the seam. The entries mix numbers and strings, hence the conversions for the type
 * check.
 */
export const crowd = () =>
  [
    [-62, -46, 0.72, steel, slate],
    [0, -52, 0.72, sky, '#8b6f5c'],
    [62, -46, 0.72, steel, hair],
    [-92, -12, 0.82, peach, '#6b5a50'],
    [-32, -18, 0.82, blue, hair],
    [32, -18, 0.82, amber, '#8b6f5c'],
    [92, -12, 0.82, sky, slate],
  ]
    .map(([x, y, scale, shirt, hairColor]) =>
      at(
        Number(x),
        Number(y),
        Number(scale),
        // Extends the body down to the ground, since the back row is drawn higher.
        person(String(shirt), String(hairColor)) +
          rect(-34, -1, 68, 1 - Number(y) / Number(scale), 0, String(shirt)),
      ),
    )
    .join('')

/**
 * The flaps are painted last and share their hinge lines with the upper edges of the two front
 * faces, from the outer corners to 0,-42. Moving one of those corners means changing several
 * paths.
 */
export const box = () =>
  area('M-84,-70 L0,-96 L84,-70 L0,-42Z', '#dd9458') +
  area('M-84,-70 L0,-42 V0 L-76,-24 a12,12 0 0 1 -8,-11Z', amber) +
  area('M84,-70 L0,-42 V0 L76,-24 a12,12 0 0 0 8,-11Z', peach) +
  area('M-84,-70 L0,-42 L-28,-18 L-112,-48Z', '#f9dcc2') +
  area('M84,-70 L0,-42 L28,-18 L112,-48Z', '#fbe5d1')

export const gift = () =>
  rect(-68, -92, 136, 92, 10, sky) +
  rect(-78, -122, 156, 36, 10, blue) +
  rect(-13, -122, 26, 122, 0, peach) +
  area(
    'M0,-122 c-16,-44 -62,-42 -50,-14 c8,14 30,14 50,14 c20,0 42,0 50,-14 c12,-28 -34,-30 -50,14Z',
    amber,
  ) +
  dot(0, -122, 9, '#dd9458')

export const wallet = () =>
  tilt(-8, 0, -100, rect(-66, -146, 120, 74, 10, amber) + rect(-66, -130, 120, 12, 0, '#dd9458')) +
  rect(-94, -116, 188, 116, 20, blue) +
  area('M-94,-92 a24,24 0 0 1 24,-24 H70 a24,24 0 0 1 24,24Z', '#668acb') +
  rect(36, -72, 62, 42, 14, sky) +
  dot(58, -51, 8, white)

/**
 * The sign is drawn for a radius of 44 and scaled to match, so a radius of 22 halves it. The
 * darker disc below is always 5 lower, so the edge of a small coin looks thicker in proportion.
 */
export const coin = (radius = 44, star = true) =>
  dot(0, 5, radius, '#d99c3f') +
  dot(0, 0, radius, gold) +
  dot(0, 0, radius * 0.76, '#f6d38c') +
  (star
    ? at(
        0,
        0,
        radius / 44,
        area(
          'M0,-22 l6.6,13.4 14.8,2.1 -10.7,10.4 2.5,14.7 -13.2,-6.9 -13.2,6.9 2.5,-14.7 -10.7,-10.4 14.8,-2.1Z',
          white,
        ),
      )
    : at(0, 0, radius / 44, stroke('M-13,-18 L0,-1 L13,-18 M0,-1 V20 M-13,3 H13 M-13,12 H13', white, 6)))

/**
 * Bars of 15 at steps of 17 leave gaps of 2. The large coin has a radius of 1.35 * 44 = 59.4 and
 * is painted last, since it overlaps both stacks.
 */
export const coins = () =>
  [0, 1, 2, 3]
    .map((level) => rect(-112, -20 - level * 17, 76, 15, 7.5, level % 2 ? gold : '#e6ad4c'))
    .join('') +
  [0, 1].map((level) => rect(44, -20 - level * 17, 76, 15, 7.5, level % 2 ? gold : '#e6ad4c')).join('') +
  at(2, -84, 1.35, coin())

export const shield = () =>
  area('M0,-92 L72,-66 V-8 c0,48 -36,76 -72,92 c-36,-16 -72,-44 -72,-92 V-66Z', sky) +
  area('M0,-92 L72,-66 V-8 c0,48 -36,76 -72,92Z', blue)

export const toolbox = () =>
  stroke('M-32,-96 V-114 a14,14 0 0 1 14,-14 H18 a14,14 0 0 1 14,14 V-96', slate, 12) +
  rect(-96, -98, 192, 98, 16, amber) +
  rect(-96, -62, 192, 12, 0, '#dd9458') +
  rect(-58, -72, 28, 32, 7, white) +
  rect(30, -72, 28, 32, 7, white)

/**
 * Icon shapes fill a square of 256, so half size and a shift of -64 bring the middle to 0,0: 128 *
 * 0.5 - 64 = 0.
 */
export const wrench = (color = slate) => at(-64, -64, 0.5, area(glyph('wrench', 'fill'), color))

/**
 * A tooth reaches from 0.76 to 1.26 of the radius, so its foot is under the disc and no gap shows.
 * The hole is really a filled dot, so the core colour has to match whatever lies behind the gear.
 */
export const gear = (radius = 44, color = steel, core = white) =>
  Array.from({ length: 8 }, (_, tooth) =>
    tilt(
      tooth * 45,
      0,
      0,
      rect(-radius * 0.2, -radius * 1.26, radius * 0.4, radius * 0.5, radius * 0.1, color),
    ),
  ).join('') +
  dot(0, 0, radius, color) +
  dot(0, 0, radius * 0.42, core)

/**
 * The white bands follow the slope of the sides. At y -40 the side is at 14 + 64 * 30 / 92, about
 * 34.9, and the band ends at 34. A different height or foot needs new band widths.
 */
export const cone = () =>
  area('M-14,-104 a14,10 0 0 1 28,0 L44,-12 H-44Z', amber) +
  area('M-21,-80 H21 L28,-58 H-28Z M-34,-40 H34 L40,-22 H-40Z', white) +
  rect(-60, -14, 120, 14, 7, '#dd9458')

export const server = () =>
  [0, 1, 2]
    .map(
      (unit) =>
        rect(-80, -172 + unit * 58, 160, 50, 12, unit === 1 ? '#c3d4f1' : sky) +
        dot(-56, -147 + unit * 58, 7, unit === 1 ? red : green) +
        dot(-34, -147 + unit * 58, 7, white) +
        lines(10, -156 + unit * 58, [50, 50], blue, 12, 5),
    )
    .join('') + rect(-66, -6, 132, 6, 3, slate)

export const cloudShape = (color = sky) =>
  area('M-54,44 a36,36 0 0 1 -4,-72 a52,52 0 0 1 98,-12 a42,42 0 0 1 20,84Z', color)

/**
 * The prongs and the slots share the y values -16 and 8, so the two halves line up across the gap
 * between them.
 */
export const plug = () =>
  stroke('M-150,30 q40,0 46,-16 q6,-14 28,-14', slate, 8) +
  rect(-80, -26, 58, 52, 16, amber) +
  rect(-26, -16, 26, 9, 4, slate) +
  rect(-26, 8, 26, 9, 4, slate) +
  stroke('M150,-30 q-40,0 -46,16 q-6,14 -28,14', slate, 8) +
  rect(26, -30, 54, 60, 16, blue) +
  rect(22, -16, 14, 9, 4, deep) +
  rect(22, 8, 14, 9, 4, deep) +
  stroke('M-2,-48 l-6,-18 M12,-50 V-70 M26,-46 l8,-16', gold, 6)

/**
 * The four scallops are 48 wide and 48 apart, so they run without a break from -96 to 96, the
 * width of the roof, and cover its seam with the wall.
 */
export const tent = () =>
  stroke('M0,-176 V-150', slate, 5) +
  area('M2,-176 l28,9 l-28,9Z', red) +
  area('M0,-152 L96,-74 H-96Z', amber) +
  area('M0,-152 L32,-74 H-32Z', peach) +
  area('M-88,-74 H88 V0 H-88Z', white) +
  area('M-88,-74 h36 v74 h-36Z M-18,-74 h36 v34 a18,18 0 0 1 -36,0Z M52,-74 h36 v74 h-36Z', sky) +
  [-72, -24, 24, 72]
    .map((x) => dot(x, -74, 24, 'none') + area(`M${x - 24},-74 a24,20 0 0 0 48,0Z`, x % 48 ? amber : peach))
    .join('')

/**
 * The beam comes first so that the hull covers its upper end. The lamps rise towards the sides to
 * follow the hull: y is 10.6 at x 22 and 7.9 at x 66.
 */
export const ufo = (beam = '#f9e6c6') =>
  area('M-36,10 L-84,108 H84 L36,10Z', beam) +
  area('M-44,-14 a44,44 0 0 1 88,0Z', '#d9e5f8') +
  dot(0, -28, 13, green) +
  dot(-5, -31, 3, white) +
  dot(5, -31, 3, white) +
  `<ellipse cx="0" cy="0" rx="104" ry="28" fill="${blue}"/>` +
  `<ellipse cx="0" cy="-8" rx="78" ry="14" fill="${sky}"/>` +
  [-66, -22, 22, 66].map((x) => dot(x, 12 - Math.abs(x) / 16, 6, gold)).join('')

export const antenna = () =>
  stroke('M-34,0 L0,-110 L34,0 M-24,-32 H24 M-14,-66 H14', slate, 8) +
  dot(0, -116, 14, amber) +
  stroke('M-34,-146 a44,44 0 0 0 0,60 M34,-146 a44,44 0 0 1 0,60', steel, 8) +
  stroke('M-60,-168 a76,76 0 0 0 0,104 M60,-168 a76,76 0 0 1 0,104', cloud, 8)

/**
 * The three facets share the corners -12,26, 92,-74 and 4,44, so a moved corner has to be changed
 * in each path that uses it.
 */
export const paperPlane = () =>
  area('M-90,4 L92,-74 L20,78 L-12,26Z', sky) +
  area('M-12,26 L92,-74 L4,44Z', blue) +
  area('M-12,26 L4,44 L-6,66Z', deep) +
  stroke('M-46,48 q-24,24 -52,22 M-34,74 q-14,16 -30,18', steel, 5, 'stroke-dasharray="12 11"')

/**
 * The tip is at 0,0, so placing the pin at a point makes it point exactly there.
 */
export const pin = (color = amber) =>
  area('M0,0 C-60,-66 -66,-92 -66,-116 a66,66 0 0 1 132,0 C66,-92 60,-66 0,0Z', color) +
  dot(0, -116, 28, white)

/**
 * Draws four separate corners around 0,0. By default the first one starts at -100,-55, goes up,
 * rounds the corner and ends at -66,-85. An arm is 34 long across and 30 down, so sizes under 68
 * by 60 make the corners run into each other.
 */
export const viewfinder = (width = 200, height = 170, color = blue) => {
  const [x, y] = [width / 2, height / 2]
  return stroke(
    `M${-x},${-y + 30} V${-y + 12} a12,12 0 0 1 12,-12 h22 M${x - 34},${-y} h22 a12,12 0 0 1 12,12 v18 M${x},${y - 30} v18 a12,12 0 0 1 -12,12 h-22 M${-x + 34},${y} h-22 a12,12 0 0 1 -12,-12 v-18`,
    color,
    7,
  )
}

/** For the examples of face photos. @param {string} cover drawn over the face */
export const face = (cover = '') =>
  area('M-74,112 a74,62 0 0 1 148,0Z', blue) +
  rect(-17, 34, 34, 34, 14, '#efc3a3') +
  area('M-52,-26 a52,56 0 0 1 104,0 v24 a52,56 0 0 1 -104,0Z', skin) +
  area(
    'M-53,-8 C-66,-60 -44,-92 0,-92 C44,-92 66,-60 53,-8 q-3,-22 -13,-34 q-40,10 -72,-8 q-16,14 -21,42Z',
    hair,
  ) +
  dot(-20, -4, 5, deep) +
  dot(20, -4, 5, deep) +
  stroke('M-29,-18 q9,-6 18,-1 M11,-19 q9,-5 18,1', hair, 4) +
  stroke('M-12,26 q12,9 24,0', '#c9826a', 5) +
  stroke('M0,2 v9', '#e6b291', 4) +
  cover

/**
 * The amber arc has the same centre as the rounded fingertip, 0,-10, so the two stay concentric
 * only if moved together.
 */
export const pointer = () =>
  area(
    'M-12,-10 a12,12 0 0 1 24,0 V34 l30,8 a18,18 0 0 1 13,20 l-6,34 a16,16 0 0 1 -16,13 H2 a18,18 0 0 1 -14,-7 L-36,66 a11,11 0 0 1 17,-14 l7,8Z',
    skin,
  ) + stroke('M-28,-10 a28,28 0 0 1 56,0', amber, 6)

/**
 * The pot comes after the leaves because it covers the point at 0,-18 where they meet.
 */
export const plant = () =>
  area(
    'M0,-18 C-4,-54 -32,-62 -38,-60 C-38,-36 -24,-20 0,-18Z M0,-18 C2,-66 30,-82 38,-80 C42,-48 26,-22 0,-18Z',
    green,
  ) + area('M-18,-24 H18 L13,0 H-13Z', amber)

/** @param {'done' | 'failed' | 'waiting' | 'none' | 'unknown' | 'warning'} state */
export function badge(state) {
  // Both tables need an entry for a new state; a state missing from them gives undefined as colour
  // or sign. Waiting and warning are both gold, so the sign alone tells them apart.
  const color = { done: green, failed: red, waiting: gold, none: steel, unknown: blue, warning: gold }[state]
  const sign = {
    done: 'M-14,1 L-4,11 L15,-9',
    failed: 'M-10,-10 L10,10 M10,-10 L-10,10',
    waiting: 'M0,-14 V1 L10,8',
    none: 'M-11,0 H11',
    unknown: 'M-9,-7 a9,9 0 1 1 13,8 q-4,2 -4,7 M0,16 v.1',
    warning: 'M0,-15 V3 M0,14 v.1',
  }[state]
  // The white disc is 6 wider in radius than the coloured one, a ring that separates the badge
  // from the picture it lies on.
  return dot(0, 0, 34, white) + dot(0, 0, 28, color) + stroke(sign, white, 7)
}
