// @ts-check
/** Pictures that the local gateway's content service shows on the home page: icons, scenes and posters. */
import { area, at, dot, rect, SOFT, stroke, tilt } from './draw.js'
import { glyph, layers, place } from './shapes.js'
import { fill, svg } from './svg.js'
import { car, coin, gift, house, person, plant, tickets, toolbox, tower } from './subjects.js'

/** @typedef {{ svg: string, width: number, height: number }} Photo */

const { white, deep } = SOFT

/** @param {string} id @param {[offset: number, color: string][]} stops */
const gradient = (id, stops, direction = 'x2="0" y2="1"') =>
  `<linearGradient id="${id}" ${direction}>${stops
    .map(([offset, color]) => `<stop offset="${offset}" stop-color="${color}"/>`)
    .join('')}</linearGradient>`

/** @param {string} top @param {string} middle @param {string} bottom */
const sky = (top, middle, bottom) =>
  `<defs>${gradient('sky', [
    [0, top],
    [0.55, middle],
    [1, bottom],
  ])}<radialGradient id="glow"><stop stop-color="#fff" stop-opacity=".85"/><stop offset=".3" stop-color="#fff" stop-opacity=".35"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>`

// --- Icons ------------------------------------------------------------------------------------------------------

/** Things that members can borrow. @type {Record<string, [icon: string, light: string, dark: string]>} */
const BORROWABLE = {
  umbrella: ['umbrella', '#6fa8dc', '#3d7ab8'],
  stroller: ['baby-carriage', '#f2a08a', '#d9735a'],
  charger: ['battery-charging-vertical', '#6cc3a0', '#35946f'],
}

/** Features of the app. @type {Record<string, [icon: string, light: string, dark: string]>} */
const FEATURES = {
  visitor: ['user-plus', '#5b9bea', '#2f6fc9'],
  repair: ['wrench', '#f5a65b', '#e0792f'],
  bills: ['receipt', '#4fc3a1', '#259a7c'],
  space: ['armchair', '#7d8ff0', '#5263d1'],
  parking: ['car-profile', '#4db6d8', '#2489b4'],
  air: ['wind', '#66c3b9', '#35958d'],
  application: ['clipboard-text', '#f08a8a', '#d45a62'],
  household: ['users-three', '#f0a45e', '#d67a2c'],
  points: ['coins', '#f3bd4e', '#dd9320'],
  locker: ['lockers', '#8b9bb8', '#61718f'],
  garbage: ['recycle', '#7cc576', '#4b9c48'],
  robot: ['robot', '#9a86ea', '#715bcc'],
  coupon: ['ticket', '#f28a62', '#d9603a'],
  event: ['confetti', '#ec7fa9', '#cf5283'],
  nursing: ['baby', '#f39bb0', '#dd6c87'],
  chat: ['chats-circle', '#5bbd8a', '#2f9563'],
  web: ['globe-hemisphere-east', '#5aa6e0', '#2f79bd'],
  ...BORROWABLE,
  lounge: ['couch', '#c9a06a', '#a67a3e'],
}

/**
 * Four curves join the middles of the sides of a 144 by 144 square. Each S mirrors the control
 * point before it, so 18,0 becomes 126,0 on the far side of 72,0 and the outline has no corner at
 * the joins. It fills the whole canvas without a margin, so its numbers must change together with
 * the 144 in both tile functions and in contentPictures.
 */
const SQUIRCLE = 'M0,72 C0,18 18,0 72,0 S144,18 144,72 S126,144 72,144 S0,126 0,72Z'

/** A white icon on a coloured tile. @param {[icon: string, light: string, dark: string]} look */
function colouredTile([icon, light, dark]) {
  // The order of the layers matters: the pale area comes first and the lines second, and they are
  // painted in that order so that the lines stay on top. Both are white here, so only the 0.35
  // given for the first tells them apart. A layer that is absent becomes an empty shape.
  const [pale = '', lines = ''] = layers(icon, 'duotone')
  // Phosphor icons are drawn on a 256 by 256 grid. Scaled by 0.34 that is about 87 wide, and (144
  // - 87) / 2 gives the offset of 28.5 that centres it, so scale and offset must change together.
  const middle = (/** @type {string} */ shape) => place(shape, 0.34, 28.5, 28.5)
  return svg(
    144,
    144,
    `<defs>${gradient(
      'tile',
      [
        [0, light],
        [1, dark],
      ],
      'x2="1" y2="1"',
    )}</defs>`,
    area(SQUIRCLE, 'url(#tile)'),
    fill(middle(pale), white, 0.35),
    fill(middle(lines), white),
  )
}

/** A black icon on a grey tile, for Zephra sites. @param {string} icon */
const greyTile = (icon) => {
  // Slightly larger than on the coloured tiles: 256 * 0.36 is about 92, and (144 - 92) / 2 gives
  // the 26 that centres it.
  const middle = (/** @type {string} */ shape) => place(shape, 0.36, 26, 26)
  // The light style is one shape in one colour, so this tile needs neither the two layers nor the
  // gradient of colouredTile.
  return svg(144, 144, area(SQUIRCLE, '#f0f1f4'), fill(middle(glyph(icon, 'light')), '#111111'))
}

// --- Parts of scenes --------------------------------------------------------------------------------------------

/** Two rows of buildings, the same in each picture. @param {number} ground @param {string[]} colors */
const city = (ground, [far = '', near = ''], width = 750) =>
  [far, near]
    .map((color, row) =>
      Array.from({ length: 14 }, (_, index) => {
        // The remainder spreads the heights without chance, so each run draws the same skyline.
        // For index 3 the far row gets 60 + 141 % 90 + 50 = 161 and the near row 60 + 172 % 90 =
        // 142. The extra 50 keeps the far row between 110 and 199 and the near one between 60 and
        // 149, so far roofs show above near ones.
        const tall = 60 + ((index * 47 + row * 31) % 90) + (row ? 0 : 50)
        // Buildings are 46 wide in steps of 58, which leaves gaps of 12, and the near row is
        // shifted by 24 to cover those behind it. The 4 added to the height push the rounded lower
        // corners below the ground line, where the floor or window frame hides them. The filter
        // below drops what starts too far right: a width of 460 keeps 9 buildings per row, while
        // 750 keeps all 14. Those 14 end near 800, so a wider picture would need more.
        return rect(index * 58 - 20 + row * 24, ground - tall, 46, tall + 4, 4, color)
      })
        .filter((_, index) => index * 58 < width + 60)
        .join(''),
    )
    .join('')

/** @param {number} x @param {number} y @param {number} size */
const cloud = (x, y, size, opacity = 0.85) =>
  `<path transform="translate(${x} ${y}) scale(${size})" fill="#fff" fill-opacity="${opacity}" d="M-60,20 a22,22 0 0 1 4,-43 a34,34 0 0 1 62,-14 a28,28 0 0 1 46,18 a20,20 0 0 1 6,39Z"/>`

/** Lamps on a line between two points. @param {number} left @param {number} right @param {number} y */
const lights = (left, right, y, sag = 40, color = '#ffe3a0') => {
  // The number of sections of about 50 between the two ends. Lamps hang only where sections meet,
  // so there is one fewer: from 0 to 470 gives 9 sections and 8 lamps. A line shorter than 75 gets
  // a wire without lamps.
  const count = Math.round((right - left) / 50)
  // A quadratic curve passes halfway between its ends and its control point, so the control point
  // lies twice the sag below y and the wire's lowest point is exactly `sag` below it.
  return (
    stroke(`M${left},${y} Q${(left + right) / 2},${y + sag * 2} ${right},${y}`, '#00000044', 2) +
    Array.from({ length: count - 1 }, (_, index) => {
      // Runs from 1 / count to (count - 1) / count, which leaves both ends of the wire free.
      const share = (index + 1) / count
      const x = left + (right - left) * share
      // This is the height of the wire's curve at the same share, which keeps the lamps on the
      // wire; change the two together. With y 120 and a sag of 20, a lamp at one third hangs from
      // 120 + 80 * 1/3 * 2/3, about 137.8, and one in the middle would hang from 140. The x above
      // can grow evenly because the control point lies midway between the ends.
      const drop = y + 4 * sag * share * (1 - share)
      // The halo comes first so that the bulb covers its centre, and both hang 8 below the wire.
      // The colour must have six hex digits, because `44` is appended as its opacity, about 27
      // percent; a short form such as #fff would become an invalid colour.
      return dot(x, drop + 8, 14, `${color}44`) + dot(x, drop + 8, 6, color)
    }).join('')
  )
}

/**
 * Drawn around its foot: 0,0 is the middle of the base and everything above it has a negative y,
 * so at() can put it on a table by the spot where it stands. Steam included it reaches up to -178,
 * which at the size of 1.05 in the coffee scene is about 187. The handle is painted before the
 * body, which covers its ends, and the coffee after the rim. `shade` colours the handle, the rim
 * and the saucer together.
 */
const cup = (color = white, shade = '#e6e0d8') =>
  stroke('M54,-74 h18 a26,26 0 0 1 0,52 h-22', shade, 12) +
  area('M-60,-96 H60 V-46 a46,46 0 0 1 -46,46 h-28 a46,46 0 0 1 -46,-46Z', color) +
  `<ellipse cx="0" cy="-96" rx="60" ry="14" fill="${shade}"/><ellipse cx="0" cy="-95" rx="50" ry="10" fill="#8a5a3a"/>` +
  area('M-18,-97 q18,-10 36,0 q-18,10 -36,0Z', '#d9b48c') +
  stroke('M-18,-122 q-10,-14 0,-28 q10,-14 0,-28 M18,-122 q-10,-14 0,-28 q10,-14 0,-28', '#ffffffcc', 6) +
  `<ellipse cx="0" cy="4" rx="92" ry="12" fill="${shade}"/>`

/**
 * The outline uses relative steps that add up to its start at -70,0, so changing one step shifts
 * all that follow. Both tips rest at y 0 while the underside between them rises to -18. The plate
 * is not part of it: the coffee scene paints one first, around the same origin.
 */
const croissant = () =>
  area(
    'M-70,0 q-8,-44 30,-58 q40,-14 80,0 q38,14 30,58 q-24,4 -34,-18 q-36,-16 -72,0 q-10,22 -34,18Z',
    '#e7a95c',
  ) + stroke('M-38,-16 q-4,-24 8,-40 M-10,-24 v-38 M18,-24 q6,-22 0,-38 M42,-14 q10,-18 2,-38', '#c9853c', 5)

/** @param {string} color @param {string} shade */
const bag = (color, shade) =>
  stroke('M-22,-112 v-16 a22,22 0 0 1 44,0 v16', shade, 7) +
  area('M-58,-116 H58 L66,0 H-66Z', color) +
  area('M20,-116 H58 L66,0 H34Z', shade)

/**
 * The stall stands on y 0, centred on x 0. Its awning has six strips of 36 starting at -108, so it
 * ends at 108 and overhangs the counter by 8 on each side; changing the number or width of the
 * strips needs a new start. Even strips take `color` and odd ones stay cream. The fruit is painted
 * after the counter, with centres at -72 and a radius of 15, so it dips 5 below the counter's top
 * edge at -62 and seems to lie on it.
 */
const stall = (color = '#e8785a') =>
  rect(-92, -150, 8, 150, 2, '#b98a5c') +
  rect(84, -150, 8, 150, 2, '#b98a5c') +
  rect(-100, -62, 200, 62, 6, '#d9a56e') +
  rect(-100, -62, 200, 12, 4, '#c48d54') +
  [0, 1, 2, 3, 4, 5]
    .map((strip) =>
      area(`M${-108 + strip * 36},-176 h36 v36 a18,18 0 0 1 -36,0Z`, strip % 2 ? '#fff6ea' : color),
    )
    .join('') +
  [-70, -40, -10]
    .map((x, index) => dot(x, -72, 15, ['#e2574c', '#f0a63a', '#7fb55a'][index] ?? ''))
    .join('') +
  [30, 62].map((x) => area(`M${x - 14},-62 q0,-30 14,-32 q14,2 14,32Z`, '#7fb55a')).join('')

/**
 * The two lower circles reach 10 below y 0, so a shrub has no flat foot. The garden paints its
 * planters over that edge and the charging scene its road, which is why they come after the
 * shrubs. `size` multiplies with the size of an outer at(): 1.1 within 1.15 gives about 1.27.
 */
const shrub = (size = 1, color = '#5f9d74') =>
  at(0, 0, size, dot(-26, -18, 28, color), dot(24, -20, 30, color), dot(0, -42, 32, color))

/**
 * The pole stands on y 0 and is painted first, so that the canopy hides its top from -170 down to
 * -138. The middle panel shares the canopy's tip and lower edge, so it has to move with it. The
 * canopy is 208 wide, about 239 at the garden's size of 1.15.
 */
const parasol = (color = '#f4f1ea', other = '#e59a5d') =>
  rect(-4, -170, 8, 170, 3, '#b08a63') +
  area('M0,-200 q84,6 104,62 h-208 q20,-56 104,-62Z', color) +
  area('M0,-200 q34,8 40,62 h-80 q6,-54 40,-62Z', other)

/**
 * The feet stand on y 0, and the raised back is on the left. The legs differ in length because
 * they start at different heights under the sloping seat. In the garden it is placed 20 lower than
 * the parasol and painted after it, so it appears in front.
 */
const lounger = () =>
  area('M-96,-46 L-60,-46 L-20,-22 H96 v12 H-26 L-66,-34 H-96Z', '#f7efe2') +
  stroke('M-50,-20 v20 M78,-10 v10', '#a8744c', 7)

/**
 * The wheels have their centres at -56 and 56 and a radius of 32. With half of the line width of 6
 * they reach y 1, so the bicycle stands on its origin. The frame starts and ends at those centres
 * and is painted over the wheels; moving a wheel means changing the path as well. `color` affects
 * the wheels alone, as the frame's orange is fixed.
 */
const bicycle = (color = deep) =>
  [-56, 56]
    .map((x) => `<circle cx="${x}" cy="-34" r="32" fill="none" stroke="${color}" stroke-width="6"/>`)
    .join('') +
  stroke(
    'M-56,-34 L-24,-84 H34 L0,-34Z L-24,-84 M0,-34 L34,-84 L56,-34 M34,-84 l-6,-20 h20 M-24,-84 l-6,-16 M-44,-102 h28',
    '#e0792f',
    6,
  )

/** A thing to borrow, on a table in the lobby. @param {[icon: string, light: string, dark: string]} look */
function onLobbyTable([icon, light, dark]) {
  // The same two layers as in colouredTile, but with no tile behind them the look's colours go to
  // the icon itself: light for the area, dark for the lines. That way `lent-umbrella` matches
  // `ball-umbrella`, since both take their look from BORROWABLE.
  const [pale = '', lines = ''] = layers(icon, 'duotone')
  // The 256 grid becomes about 269 wide, so an x of 240 centres it on 750. Its box ends near y
  // 331, some 13 below the table's edge at 318, so that an icon with a margin at its foot still
  // meets the table instead of floating above it.
  const onTable = (/** @type {string} */ shape) => place(shape, 1.05, 240, 62)
  // Painted from back to front. The city and the plants have their ground at 322, and the table
  // then covers them from 318 down, so they appear to stand behind it; the icon comes last. WIDE
  // is declared further down, which works because this function first runs when contentPictures is
  // built at the end of the module.
  return svg(
    ...WIDE,
    sky('#e4ecf6', '#f0f5fb', '#fafcff'),
    rect(0, 0, 750, 400, 0, 'url(#sky)'),
    city(322, ['#d3e0ef', '#bfd2e7']),
    dot(375, 196, 300, 'url(#glow)'),
    at(86, 322, 2, plant()),
    at(664, 322, 1.5, plant()),
    rect(0, 318, 750, 82, 0, '#d9b088'),
    rect(0, 318, 750, 12, 0, '#e6c29e'),
    fill(onTable(pale), light, 0.75),
    fill(onTable(lines), dark),
  )
}

// --- Scenes, 750 by 400 -----------------------------------------------------------------------------------------

const WIDE = /** @type {const} */ ([750, 400])

/** @type {Record<string, string>} */
const scenes = {
  coffee: svg(
    ...WIDE,
    sky('#f6dcc0', '#fbeadb', '#fff7ee'),
    rect(0, 0, 750, 400, 0, 'url(#sky)'),
    rect(56, 36, 400, 232, 14, '#cfe3f4'),
    `<clipPath id="pane"><rect x="56" y="36" width="400" height="232" rx="14"/></clipPath><g clip-path="url(#pane)">${dot(350, 120, 160, 'url(#glow)')}${city(270, ['#b4cbe2', '#93b2d2'], 460)}</g>`,
    stroke('M256,36 V268 M56,150 H456', '#ffffff', 9),
    rect(56, 36, 400, 232, 14, 'none', 'stroke="#fff" stroke-width="10"'),
    stroke('M600,0 V58', '#6b5a50', 4),
    area('M556,96 a44,40 0 0 1 88,0Z', '#e0792f'),
    dot(600, 110, 90, 'url(#glow)'),
    rect(0, 300, 750, 100, 0, '#c99366'),
    rect(0, 300, 750, 14, 0, '#dba97c'),
    at(400, 330, 1.05, cup()),
    at(580, 334, 1, `<ellipse cx="0" cy="4" rx="96" ry="12" fill="#fff"/>`, croissant()),
    at(158, 318, 1.9, plant()),
  ),

  garden: svg(
    ...WIDE,
    sky('#6fb1e2', '#b5dcf2', '#eef8fb'),
    rect(0, 0, 750, 400, 0, 'url(#sky)'),
    dot(610, 90, 190, 'url(#glow)'),
    dot(610, 90, 34, '#fff7da'),
    cloud(190, 84, 0.9),
    cloud(430, 60, 0.6),
    city(300, ['#b9d3e8', '#95b9d8']),
    rect(0, 292, 750, 108, 0, '#d8b68f'),
    ...Array.from({ length: 8 }, (_, index) => rect(0, 306 + index * 13, 750, 2, 0, '#c6a07a')),
    ...[40, 150, 262, 640].map((x, index) =>
      at(x, 300, 1.15, shrub(index % 2 ? 0.9 : 1.1, index % 2 ? '#6dac7f' : '#559468')),
    ),
    rect(-10, 290, 330, 34, 6, '#a8744c'),
    rect(590, 290, 170, 34, 6, '#a8744c'),
    at(470, 352, 1.15, parasol()),
    at(500, 372, 1.15, lounger()),
    lights(0, 470, 120, 20),
  ),

  cinema: svg(
    ...WIDE,
    sky('#141d45', '#2b2f6b', '#6a4f85'),
    rect(0, 0, 750, 400, 0, 'url(#sky)'),
    ...Array.from({ length: 40 }, (_, index) =>
      dot((index * 173) % 750, (index * 71) % 210, 1 + (index % 3) * 0.6, '#ffffffbb'),
    ),
    city(330, ['#2a2f62', '#20244f']),
    dot(375, 170, 300, 'url(#glow)'),
    rect(180, 56, 390, 214, 8, '#0e1330'),
    `<clipPath id="film"><rect x="190" y="66" width="370" height="194" rx="4"/></clipPath><g clip-path="url(#film)">`,
    rect(190, 66, 370, 194, 0, '#ffd9a8'),
    dot(430, 168, 46, '#fff3d6'),
    area('M190,220 q90,-90 190,-10 q80,-60 190,10 V270 H190Z', '#d9785a'),
    area('M190,240 q120,-50 220,0 q80,-30 160,0 V270 H190Z', '#8f4a5a'),
    `</g>`,
    stroke('M230,270 V330 M520,270 V330', '#0e1330', 8),
    rect(0, 322, 750, 78, 0, '#1b1f47'),
    ...Array.from({ length: 11 }, (_, index) => {
      // Eleven viewers from x 30 to 730. Their shoulders are 64 wide, which leaves gaps of 6 at a
      // step of 70.
      const x = 30 + index * 70
      // The shoulders start at 412, below the canvas height of 400, so the lower edge of the
      // picture cuts them off and no bottom line shows. They rise to 398 - 30 = 368 and so just
      // touch the head, which ends at 352 + 17 = 369.
      return dot(x, 352, 17, '#0f1230') + area(`M${x - 32},412 v-14 a32,30 0 0 1 64,0 v14Z`, '#0f1230')
    }),
    lights(-20, 200, 70, 26),
    lights(550, 770, 70, 26),
  ),

  market: svg(
    ...WIDE,
    sky('#8ecbe8', '#cfeaf3', '#fdf6e6'),
    rect(0, 0, 750, 400, 0, 'url(#sky)'),
    dot(130, 80, 150, 'url(#glow)'),
    cloud(560, 70, 0.9),
    city(290, ['#c4dcea', '#a8c9dd']),
    rect(0, 286, 750, 114, 0, '#ecd9b8'),
    ...[60, 690].map((x) => at(x, 296, 1.4, shrub(1, '#77b07c'))),
    at(170, 356, 1.12, stall('#e8785a')),
    at(400, 366, 1.2, stall('#3f9a8c')),
    at(630, 356, 1.12, stall('#e5a93c')),
    lights(-10, 760, 62, 34, '#ffcf6b'),
  ),

  desk: svg(
    ...WIDE,
    sky('#dfe8f6', '#eef3fb', '#f8fafe'),
    rect(0, 0, 750, 400, 0, 'url(#sky)'),
    rect(430, 40, 270, 190, 12, '#bcd6f0'),
    `<clipPath id="pane"><rect x="430" y="40" width="270" height="190" rx="12"/></clipPath><g clip-path="url(#pane)">${city(232, ['#a3c2e2', '#82a8d2'])}</g>`,
    stroke('M565,40 V230', white, 8),
    rect(70, 70, 250, 12, 4, '#cfa57a'),
    ...[90, 118, 140, 172, 196].map((x, index) =>
      rect(
        x,
        70 - 60 - (index % 3) * 6 + 4,
        18 + (index % 2) * 6,
        56 + (index % 3) * 6,
        3,
        ['#5b8fd0', '#e5a05a', '#7fb58c', '#d8735f', '#8b97c4'][index] ?? '',
      ),
    ),
    at(280, 70, 0.75, plant()),
    rect(0, 306, 750, 94, 0, '#d9b088'),
    rect(0, 306, 750, 12, 0, '#e6c29e'),
    area('M240,306 L262,170 a10,10 0 0 1 10,-8 H478 a10,10 0 0 1 10,8 L510,306Z', '#4d5a7a'),
    area('M262,288 L280,180 H470 L488,288Z', '#8fb6e6'),
    rect(300, 204, 90, 10, 5, white),
    rect(296, 226, 130, 8, 4, '#ffffff99'),
    rect(292, 246, 110, 8, 4, '#ffffff99'),
    rect(196, 300, 358, 16, 8, '#7685a6'),
    at(610, 316, 0.6, cup('#e0792f', '#c9652a')),
    stroke('M120,306 V232 L170,176', '#4d5a7a', 8),
    area('M146,188 L196,148 L214,190 L176,216Z', '#e9b44c'),
    dot(196, 196, 60, 'url(#glow)'),
    rect(92, 298, 56, 12, 6, '#4d5a7a'),
  ),

  meeting: svg(
    ...WIDE,
    sky('#e6ecf6', '#f0f4fb', '#f8fafe'),
    rect(0, 0, 750, 400, 0, 'url(#sky)'),
    rect(40, 40, 210, 200, 12, '#bcd6f0'),
    `<clipPath id="pane"><rect x="40" y="40" width="210" height="200" rx="12"/></clipPath><g clip-path="url(#pane)">${city(242, ['#a3c2e2', '#82a8d2'])}</g>`,
    stroke('M145,40 V240', white, 8),
    rect(300, 56, 300, 168, 10, '#4d5a7a') + rect(310, 66, 280, 148, 5, '#f6f9ff'),
    ...[44, 78, 60, 100].map((height, index) =>
      rect(340 + index * 42, 194 - height, 26, height, 4, index % 2 ? '#e9a45f' : '#7b9bd6'),
    ),
    rect(520, 92, 50, 9, 4, '#c3cee2') + rect(520, 112, 36, 9, 4, '#c3cee2'),
    at(682, 300, 1.8, plant()),
    rect(0, 316, 750, 84, 0, '#d5dded'),
    ...[170, 310, 450, 590].map((x) => rect(x - 42, 226, 84, 96, 24, '#6f8dcb')),
    rect(80, 284, 600, 26, 13, '#c98f62') +
      rect(150, 308, 18, 80, 4, '#a8744c') +
      rect(592, 308, 18, 80, 4, '#a8744c'),
    ...[200, 370, 540].map((x) => rect(x, 276, 64, 8, 3, white)),
  ),

  hall: svg(
    ...WIDE,
    sky('#27346b', '#3d4f94', '#6678bd'),
    rect(0, 0, 750, 400, 0, 'url(#sky)'),
    area('M250,0 L120,300 H330Z', '#ffffff1c') + area('M500,0 L420,300 H630Z', '#ffffff1c'),
    rect(185, 52, 380, 196, 10, '#1f2a57') + rect(197, 64, 356, 172, 5, '#eaf0ff'),
    area('M197,236 L300,130 L360,186 L430,108 L553,236Z', '#8ea6e0') + dot(484, 106, 20, '#f3b65f'),
    rect(120, 262, 510, 36, 6, '#8a5f45') + rect(120, 262, 510, 8, 4, '#a8775a'),
    at(180, 262, 0.62, person('#e9a45f')),
    rect(204, 214, 44, 48, 5, '#5a6bb0'),
    ...[0, 1].flatMap((row) =>
      Array.from({ length: 9 }, (_, index) =>
        rect(index * 92 - 30 + row * 44, 324 + row * 36, 74, 90, 20, row ? '#1f2a57' : '#2d3a72'),
      ),
    ),
  ),

  charging: svg(
    ...WIDE,
    sky('#bfe0ef', '#dff0f4', '#f3faf6'),
    rect(0, 0, 750, 400, 0, 'url(#sky)'),
    dot(140, 90, 150, 'url(#glow)'),
    city(280, ['#c6dde8', '#a9cbd9']),
    ...[40, 130, 640, 720].map((x, index) => at(x, 296, 1.2, shrub(1, index % 2 ? '#74b489' : '#5ea276'))),
    rect(0, 288, 750, 112, 0, '#8c9ab0'),
    rect(0, 288, 750, 8, 0, '#e9eef5'),
    ...[90, 420, 750].map((x) => tilt(18, x, 344, rect(x, 300, 8, 100, 0, '#ffffffcc'))),
    at(300, 372, 1.7, car('#4f9bd9', '#3a7fbd')),
    rect(560, 150, 74, 210, 16, white),
    rect(572, 164, 50, 60, 8, '#35958d'),
    area('M600,172 l-16,26 h11 l-5,20 l18,-28 h-12Z', '#ffe08a'),
    rect(548, 354, 98, 12, 4, '#61718f'),
    stroke('M560,250 q-60,10 -58,60 q2,30 -26,24', '#35958d', 8),
  ),

  'car-park': svg(
    ...WIDE,
    sky('#c9d3ea', '#dfe5f4', '#f1f4fb'),
    rect(0, 0, 750, 400, 0, 'url(#sky)'),
    rect(0, 0, 750, 54, 0, '#aab6d4'),
    ...[60, 380, 700].map((x) => rect(x - 22, 54, 44, 250, 0, '#bcc7e0')),
    ...[220, 540].map((x) => rect(x - 70, 66, 140, 10, 5, '#fff8dc')),
    rect(0, 300, 750, 100, 0, '#7f8cab'),
    ...[60, 380, 700].map((x) => rect(x - 4, 304, 8, 96, 0, '#ffffffcc')),
    at(220, 376, 1.5, car('#e9a45f', '#cf8a45')),
    rect(496, 140, 88, 88, 18, '#3f63c9'),
    stroke('M528,206 V162 h16 a14,14 0 0 1 0,28 h-16', white, 11),
  ),

  living: svg(
    ...WIDE,
    sky('#fbe6d4', '#fdf1e6', '#fffaf5'),
    rect(0, 0, 750, 400, 0, 'url(#sky)'),
    rect(80, 44, 210, 150, 10, '#f4c79c'),
    `<clipPath id="art"><rect x="92" y="56" width="186" height="126" rx="4"/></clipPath><g clip-path="url(#art)">`,
    rect(92, 56, 186, 126, 0, '#fff4e6'),
    dot(226, 104, 26, '#e98a5c'),
    area('M92,182 V150 q50,-50 100,-10 q40,-36 86,-4 V182Z', '#7fae9c'),
    '</g>',
    stroke('M620,330 V150', '#8a6a52', 7),
    area('M572,160 L596,86 H644 L668,160Z', '#f0b56a'),
    dot(620, 150, 130, 'url(#glow)'),
    rect(0, 330, 750, 70, 0, '#dcb48e'),
    `<ellipse cx="360" cy="356" rx="280" ry="26" fill="#f3dcc4"/>`,
    rect(190, 200, 330, 110, 32, '#d98a5c'),
    rect(160, 238, 70, 96, 28, '#c9784c'),
    rect(480, 238, 70, 96, 28, '#c9784c'),
    rect(216, 268, 278, 62, 18, '#e59a6c'),
    stroke('M355,270 V328', '#c9784c', 4),
    tilt(-10, 270, 240, rect(236, 212, 66, 60, 12, '#fff1e0')),
    tilt(8, 446, 240, rect(412, 214, 64, 58, 12, '#6fa394')),
    at(76, 340, 2.2, plant()),
  ),

  family: svg(
    ...WIDE,
    sky('#9ad0ea', '#d6eef4', '#f6fbf2'),
    rect(0, 0, 750, 400, 0, 'url(#sky)'),
    dot(600, 86, 170, 'url(#glow)'),
    dot(600, 86, 30, '#fff4cf'),
    cloud(150, 80, 0.9),
    cloud(380, 56, 0.6),
    area('M0,300 Q180,210 380,286 T750,262 V400 H0Z', '#a9d3a4'),
    area('M0,330 Q240,270 460,326 T750,310 V400 H0Z', '#84bd86'),
    at(150, 316, 1.05, house()),
    at(330, 322, 0.86, house()),
    ...[40, 250, 430, 690].map((x, index) => at(x, 336, 1, shrub(0.8 + (index % 2) * 0.3, '#5b9c6c'))),
    at(560, 372, 1.1, bicycle()),
  ),

  shopping: svg(
    ...WIDE,
    sky('#b79bdc', '#e3c4e4', '#fde9e4'),
    rect(0, 0, 750, 400, 0, 'url(#sky)'),
    dot(375, 190, 330, 'url(#glow)'),
    ...Array.from({ length: 26 }, (_, index) =>
      tilt(
        index * 37,
        (index * 151) % 750,
        (index * 67) % 230,
        rect(
          (index * 151) % 750,
          (index * 67) % 230,
          16,
          7,
          3,
          ['#f0bf62', '#ffffff', '#e88a7a', '#7b9cd6'][index % 4] ?? '',
        ),
      ),
    ),
    rect(0, 330, 750, 70, 0, '#c7a3d6'),
    `<ellipse cx="375" cy="346" rx="290" ry="22" fill="#ffffff66"/>`,
    at(230, 344, 1.3, bag('#7a5aa6', '#654791')),
    at(390, 348, 1.6, bag('#f0a05a', '#dd8842')),
    at(540, 344, 1.05, gift()),
    at(130, 344, 0.7, gift()),
  ),

  taste: svg(
    ...WIDE,
    sky('#7d3b32', '#a9573f', '#d98a5a'),
    rect(0, 0, 750, 400, 0, 'url(#sky)'),
    ...[120, 300, 480, 660].map(
      (x, index) =>
        stroke(`M${x},0 V${46 + (index % 2) * 26}`, '#4a2420', 4) +
        dot(x, 96 + (index % 2) * 26, 90, 'url(#glow)') +
        `<ellipse cx="${x}" cy="${92 + (index % 2) * 26}" rx="48" ry="42" fill="#e9573f"/>` +
        `<ellipse cx="${x}" cy="${92 + (index % 2) * 26}" rx="22" ry="42" fill="#f2775a"/>`,
    ),
    rect(0, 306, 750, 94, 0, '#6e3a2c'),
    rect(0, 306, 750, 12, 0, '#8d5040'),
    at(375, 360, 1.55, bowl()),
    at(160, 352, 0.9, cup('#f3ead9', '#d8cbb4')),
    at(
      610,
      356,
      1,
      `<ellipse cx="0" cy="0" rx="92" ry="14" fill="#f3ead9"/>`,
      ...[-44, 0, 44].map((x) => at(x, -2, 1, dumpling())),
    ),
  ),

  arches: svg(
    ...WIDE,
    `<defs>${gradient('wall', [
      [0, '#f2f2f0'],
      [1, '#d9d9d6'],
    ])}${gradient('inner', [
      [0, '#9c9c98'],
      [1, '#c9c9c4'],
    ])}</defs>`,
    rect(0, 0, 750, 400, 0, 'url(#wall)'),
    ...[0, 1, 2, 3].map((index) => {
      // Each arch is 124 wide, twice its radius of 62, so a step of 176 leaves 52 of wall between
      // two of them. The four start at 60, 236, 412 and 588, and the last ends at 712.
      const x = 60 + index * 176
      // The lighter shape starts 22 further right than the arch, and the strip of the darker
      // gradient left beside it reads as the thickness of the wall. Both end at 330, where the
      // floor painted next begins.
      return (
        area(`M${x},330 V150 a62,62 0 0 1 124,0 V330Z`, 'url(#inner)') +
        area(`M${x + 22},330 V158 a62,62 0 0 1 102,-46 a62,62 0 0 0 0,0 V330Z`, '#efefec')
      )
    }),
    area('M0,330 H750 V400 H0Z', '#bfbfba'),
    area(
      'M0,330 L120,400 H260 L100,330Z M276,330 L420,400 H560 L400,330Z M540,330 L700,400 H750 V360 L640,330Z',
      '#e9e9e5',
    ),
    dot(660, 62, 34, '#111111'),
  ),

  gallery: svg(
    ...WIDE,
    rect(0, 0, 750, 400, 0, '#ececea'),
    rect(0, 318, 750, 82, 0, '#cfcfcb'),
    ...[
      [70, 70, 150, 190],
      [270, 50, 210, 150],
      [530, 70, 150, 190],
    ].map(
      ([x = 0, y = 0, width = 0, height = 0]) =>
        rect(x - 8, y - 8, width + 16, height + 16, 2, '#111111') + rect(x, y, width, height, 0, '#fafaf8'),
    ),
    dot(145, 150, 44, '#111111'),
    area('M101,194 h88 v40 h-88Z', '#c9c9c4'),
    area('M270,200 L340,96 L400,160 L430,120 L480,200Z', '#2b2b2b'),
    stroke('M560,100 q90,40 0,70 q-10,50 92,40', '#111111', 12),
    rect(350, 300, 60, 70, 0, '#fafaf8'),
    area('M362,300 q-6,-50 18,-64 q24,14 18,64Z', '#111111'),
  ),
}

/**
 * Has to stay a function declaration: the taste scene above calls it while the module is still
 * loading, and a const down here would not be ready by then. The paint order builds the depth. The
 * broth covers the lower ends of the chopsticks, noodles, egg and leaf lie on the broth, and the
 * bowl then covers the broth's front edge with its own rim, which dips to about -67 in the middle.
 * The origin is the foot, as with cup().
 */
function bowl() {
  return (
    stroke('M-20,-120 q-10,-16 0,-32 q10,-16 0,-30 M20,-120 q-10,-16 0,-32 q10,-16 0,-30', '#ffffffaa', 6) +
    stroke('M30,-104 L118,-150 M44,-96 L128,-132', '#e8c48e', 6) +
    `<ellipse cx="0" cy="-84" rx="100" ry="24" fill="#f7e3bd"/>` +
    stroke('M-74,-84 q20,-16 40,0 t40,0 t40,0 M-60,-74 q20,-14 40,0 t40,0 t30,-2', '#e3b56a', 7) +
    dot(-34, -90, 15, '#fff7e8') +
    dot(-34, -90, 8, '#f3a63a') +
    area('M10,-96 q24,-14 44,2 q-20,14 -44,-2Z', '#6fae62') +
    area('M-104,-84 a104,84 0 0 0 208,0 q-104,34 -208,0Z', '#2f6f8f') +
    area('M-100,-66 q100,34 200,0 l-4,12 q-96,30 -192,0Z', '#f3ead9') +
    rect(-36, -8, 72, 12, 5, '#24566f')
  )
}

/**
 * Called while the scenes above are being built, so it too relies on being hoisted. Its flat side
 * lies on y 0 and is 52 wide. The taste scene sets three of them 44 apart, so each overlaps the
 * one before by 8, and together they reach 70 to either side on a plate that reaches 92.
 */
function dumpling() {
  return (
    area('M-26,0 a26,26 0 0 1 52,0Z', '#fff9ee') +
    stroke('M-10,-20 q10,-10 20,0 M-16,-12 q16,-10 32,0', '#e5d5b6', 3)
  )
}

// --- Small squares for lists ------------------------------------------------------------------------------------

/** @param {string} light @param {string} dark @param {...string} content */
const square = (light, dark, ...content) =>
  svg(
    264,
    264,
    `<defs>${gradient('ground', [
      [0, light],
      [1, dark],
    ])}</defs>`,
    rect(0, 0, 264, 264, 0, 'url(#ground)'),
    dot(132, 140, 104, '#ffffff55'),
    ...content,
  )

/** @type {Record<string, string>} */
const squares = {
  'square-coffee': square('#f8e3cb', '#efc79f', at(126, 200, 0.95, cup())),
  'square-noodles': square('#f9d9c6', '#eba884', at(132, 208, 0.92, bowl())),
  'square-tickets': square('#dfe6f8', '#b3c3ec', at(132, 140, 1, tickets())),
  'square-books': square(
    '#dcefe6',
    '#a5d2bb',
    rect(58, 168, 148, 30, 6, '#d8735f') +
      rect(66, 138, 132, 30, 6, '#e9b44c') +
      rect(54, 108, 140, 30, 6, '#5b8fd0'),
    ...[174, 144, 114].map((y) => rect(180, y + 4, 16, 12, 2, '#fff7ea')),
    at(132, 108, 0.8, plant()),
  ),
  'square-plants': square('#e2f1dc', '#b2d8a6', at(132, 206, 2.2, plant())),
  'square-gift': square('#fbe3dc', '#f0b7a6', at(132, 200, 0.95, gift())),
  'square-help': square('#dde8f6', '#adc6e6', at(132, 196, 0.95, toolbox())),
}

// --- Posters, 500 by 890 ----------------------------------------------------------------------------------------

/** @param {number} y @param {number} size @param {string} words */
const title = (y, size, words, weight = 700, color = white) =>
  `<text x="250" y="${y}" text-anchor="middle" font-family="Noto Sans CJK SC" font-weight="${weight}" font-size="${size}" fill="${color}" letter-spacing="${size > 40 ? 8 : 2}">${words}</text>`

/** @type {Record<string, string>} */
const posters = {
  'poster-night-market': svg(
    500,
    890,
    sky('#1b2256', '#4b3a86', '#e0785f'),
    rect(0, 0, 500, 890, 40, 'url(#sky)'),
    ...Array.from({ length: 36 }, (_, index) =>
      dot((index * 137) % 500, 30 + ((index * 83) % 420), 1 + (index % 3), '#ffffffaa'),
    ),
    dot(250, 470, 260, 'url(#glow)'),
    title(150, 74, '夏夜市集'),
    title(204, 27, 'Summer night market', 400),
    title(262, 24, '7.18 — 8.31   18:00 – 22:00', 400, '#ffe3a0'),
    lights(-20, 520, 320, 44),
    lights(-20, 520, 390, 30),
    at(90, 680, 1, tower('#3b3577', 90, 8)),
    at(410, 680, 1, tower('#3b3577', 90, 9)),
    rect(0, 670, 500, 220, 0, '#2a2357'),
    rect(0, 850, 500, 40, 40, '#2a2357'),
    at(140, 730, 1.05, stall('#e8785a')),
    at(372, 740, 1.1, stall('#3f9a8c')),
    ...[70, 170, 270, 370, 450].map(
      (x) => dot(x, 800, 24, '#17133a') + area(`M${x - 42},890 v-22 a42,40 0 0 1 84,0 v22Z`, '#17133a'),
    ),
  ),
  'poster-members': svg(
    500,
    890,
    sky('#f7b267', '#f48c6a', '#c8577b'),
    rect(0, 0, 500, 890, 40, 'url(#sky)'),
    dot(250, 560, 330, 'url(#glow)'),
    title(150, 74, '会员好礼'),
    title(204, 27, 'A gift for every member', 400),
    title(262, 24, '积分 ×2   Double points', 400, '#fff1c9'),
    ...Array.from({ length: 22 }, (_, index) =>
      tilt(
        index * 41,
        (index * 97) % 480,
        310 + ((index * 59) % 190),
        rect(
          (index * 97) % 480,
          310 + ((index * 59) % 190),
          20,
          9,
          4,
          ['#fff', '#ffe08a', '#7b9cd6'][index % 3] ?? '',
        ),
      ),
    ),
    `<ellipse cx="250" cy="756" rx="200" ry="26" fill="#00000022"/>`,
    at(250, 750, 1.9, gift()),
    at(100, 720, 0.8, coin()),
    at(410, 690, 0.95, coin()),
    at(150, 620, 0.55, coin()),
  ),
}

/**
 * @param {Record<string, string>} pictures
 * @param {number} width
 * @param {number} height
 * @returns {[string, Photo][]}
 */
const sized = (pictures, width, height) =>
  Object.entries(pictures).map(([name, picture]) => [name, { svg: picture, width, height }])

/** @param {Record<string, string>} pictures */
const named = (pictures, prefix = '') =>
  Object.fromEntries(Object.entries(pictures).map(([name, picture]) => [prefix + name, picture]))

/**
 * Output names with their Phosphor icons, for greyTile. The names and icons repeat entries of
 * FEATURES, so an icon changed there must be changed here too if both styles are to match. Only
 * the prefixes keep the two sets apart: `plain-visitor` and `ball-visitor` come from the same
 * name, and without them the later entry would replace the earlier one in contentPictures. Scenes
 * and squares get no prefix there, so their keys have to be unique as written.
 */
const plain = {
  visitor: 'user-plus',
  space: 'armchair',
  parking: 'car-profile',
  repair: 'wrench',
  umbrella: 'umbrella',
  stroller: 'baby-carriage',
  charger: 'battery-charging-vertical',
  lounge: 'couch',
}

/** @type {Record<string, Photo>} by file name without ".webp" */
export const contentPictures = Object.fromEntries([
  ...sized(
    named(
      Object.fromEntries(Object.entries(FEATURES).map(([name, look]) => [name, colouredTile(look)])),
      'ball-',
    ),
    144,
    144,
  ),
  ...sized(
    named(Object.fromEntries(Object.entries(plain).map(([name, icon]) => [name, greyTile(icon)])), 'plain-'),
    144,
    144,
  ),
  ...sized(scenes, ...WIDE),
  ...sized(
    named(
      Object.fromEntries(Object.entries(BORROWABLE).map(([name, look]) => [name, onLobbyTable(look)])),
      'lent-',
    ),
    ...WIDE,
  ),
  ...sized(squares, 264, 264),
  ...sized(posters, 500, 890),
])
