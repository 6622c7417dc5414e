// @ts-check
/** The animations of the first run: line drawings of buildings appear on a coloured background. */
import { wordTraces } from './letters.js'
import { animation, backdrop, drawn, filled, lined, moving } from './motion.js'
import { traces } from './shapes.js'

/**
 * The height moves the ground line and titles but never scales the drawings: at 0.55 the ground
 * lies at about 915 here and 755 for SHORT.
 */
const TALL = 1663
const SHORT = 1373
/**
 * Only centred parts follow this width. The closing scene of firstRun uses fixed x positions, such
 * as 150 to 640 for its buildings, and needs adjusting by hand.
 */
const WIDTH = 750

/** Buildings on a ground line at y = 0, around x = 0. */
const OFFICE = {
  outline: 'M-150,0 V-300 L-40,-350 V0 M-40,0 V-520 H90 V0 M90,0 V-240 L170,-210 V0 M25,-520 V-580',
  windows:
    'M-122,-256 L-68,-280 M-122,-206 L-68,-230 M-122,-156 L-68,-180 M-122,-106 L-68,-130 M-12,-480 H62 M-12,-430 H62 M-12,-380 H62 M-12,-330 H62 M-12,-280 H62 M-12,-230 H62 M-12,-180 H62 M-12,-130 H62 M112,-186 L148,-174 M112,-136 L148,-124 M112,-86 L148,-74',
  doors: 'M5,0 V-74 H45 V0 M25,0 V-74',
}
/**
 * Each building needs the same three keys, because loading and firstRun join or draw them by name.
 * Negative y goes up, so this one is 490 tall.
 */
const APARTMENT = {
  outline:
    'M-130,0 V-420 a28,28 0 0 1 28,-28 H30 a28,28 0 0 1 28,28 V0 M58,0 V-270 H130 a24,24 0 0 1 24,24 V0 M-70,-448 V-490 H-2 V-448',
  windows:
    'M-100,-400 h40 v44 h-40Z M-12,-400 h40 v44 h-40Z M-100,-320 h40 v44 h-40Z M-12,-320 h40 v44 h-40Z M-100,-240 h40 v44 h-40Z M-12,-240 h40 v44 h-40Z M-100,-160 h40 v44 h-40Z M-12,-160 h40 v44 h-40Z M82,-224 h46 M82,-174 h46 M82,-124 h46 M82,-74 h46',
  doors: 'M-66,0 V-52 a30,30 0 0 1 60,0 V0 M-36,0 V-82',
}
/**
 * The chimney's feet at y = -292 and -264 sit on the right slope of the roof, so a change to the
 * slope has to move them too.
 */
const RESIDENCE = {
  outline:
    'M-150,0 V-220 M150,0 V-220 M-190,-206 L-14,-366 a20,20 0 0 1 28,0 L190,-206 M96,-292 V-350 H128 V-264',
  windows:
    'M-118,-176 h60 v60 h-60Z M-88,-176 v60 M-118,-146 h60 M58,-176 h60 v60 h-60Z M88,-176 v60 M58,-146 h60 M-22,-262 a22,22 0 1 1 44,0 a22,22 0 1 1 -44,0Z',
  doors: 'M-34,0 V-112 H34 V0 M0,0 V-112',
}
/**
 * The awning is six half circles of 70 each, which exactly span -210 to 210. H-210 then draws its
 * straight upper edge, so another width needs another number or radius of arcs.
 */
const MALL = {
  outline:
    'M-180,0 V-218 M180,0 V-218 M-210,-250 L-180,-330 H180 L210,-250 M-210,-250 a35,35 0 0 0 70,0 a35,35 0 0 0 70,0 a35,35 0 0 0 70,0 a35,35 0 0 0 70,0 a35,35 0 0 0 70,0 a35,35 0 0 0 70,0 H-210Z',
  windows: 'M-146,-158 h120 v96 h-120Z M-86,-158 v96 M-60,-330 v-46 h120 v46',
  doors: 'M30,0 V-158 H140 V0 M85,0 V-158',
}

/** @typedef {typeof OFFICE} Building */

/**
 * @param {string} name
 * @param {string} color
 * @param {string} title
 * @param {[from: number, to: number]} appears frames in which the title fades in
 * @param {Building} building
 * @param {number} height
 */
function loading(name, color, title, appears, building, height) {
  // The office is the tallest drawing at 580, so on the short canvas its mast ends about 175 below
  // the top edge.
  const ground = height * 0.55
  const line = { width: 3.2 }
  // All parts of a building must go through the same shift, or doors and windows would no longer
  // sit inside the outline.
  const place = (/** @type {string} */ data) => traces(data, 1, WIDTH / 2, ground)
  return animation(name, WIDTH, height, 50, [
    lined(`${title} title`, wordTraces(title, 26, 74, WIDTH / 2, ground + 84), {
      width: 3,
      color: '#ebebeb',
      change: {
        o: moving([
          [appears[0], 0],
          [appears[1], 100],
        ]),
      },
    }),
    drawn('doors', place(building.doors), { ...line, from: 16, to: 32 }),
    drawn('windows', place(building.windows), { ...line, from: 14, to: 38 }),
    drawn('outline', place(building.outline), { ...line, from: 4, to: 28 }),
    drawn('ground', traces(`M-290,0 H290`, 1, WIDTH / 2, ground), { ...line, from: 0, to: 16 }),
    backdrop('colour', color),
  ])
}

/**
 * The title is full at frame 40, just after the last windows are drawn at 38.
 */
const office = (/** @type {number} */ height) =>
  loading('Office- Loading Animation', '#064c8a', 'OFFICE', [21, 40], OFFICE, height)
const apartment = (/** @type {number} */ height) =>
  loading('Apartment-Loading Animation', '#c77034', 'SERVICE APARTMENT', [18, 33], APARTMENT, height)
/**
 * Its colour and title are separate from those of the first run, which calls this building HOME
 * and uses #c77034. Changing one leaves the other as it is.
 */
const residence = (/** @type {number} */ height) =>
  loading('Residential', '#c87035', 'RESIDENTIAL', [25, 36], RESIDENCE, height)
/**
 * Black here, while the mall's scene in the first run is purple.
 */
const mall = (/** @type {number} */ height) =>
  loading('Mall-Loading Animation', '#000000', 'MALL', [21, 36], MALL, height)

/**
 * Shows one building after the other, each on its own colour, and at the end all of them under the app's name.
 * @param {string} name
 * @param {number} height
 */
function firstRun(name, height) {
  const middle = height * 0.5
  // The first scene starts one frame after the opening has faded out at 54. Each colour but the
  // first fades in from 8 frames before its scene, over the colour below it. Layers are listed
  // from top to bottom, which is why the colours are reversed further down: a later scene has to
  // cover the earlier ones.
  const scenes = /** @type {const} */ ([
    { building: OFFICE, title: 'OFFICE', color: '#064c8a', from: 55 },
    { building: RESIDENCE, title: 'HOME', color: '#c77034', from: 110 },
    { building: MALL, title: 'MALL', color: '#4b3660', from: 165 },
  ])
  // The closing scene starts here, while the mall is still fading out until 221. The number isn't
  // derived from the scenes, so it must be moved along with them. The last movement, the sun's,
  // ends 54 frames later at 272, within the 300 of the animation.
  const last = 218
  // Needs more than 17 frames between the two arguments, or the keyframes would be out of order.
  // For the office, 55 and 111 give full opacity from 63 to 102.
  const fade = (/** @type {number} */ from, /** @type {number} */ until) => ({
    o: moving([
      [from, 0],
      [from + 8, 100],
      [until - 9, 100],
      [until, 0],
    ]),
  })
  // The mark is 100 units wide, so at a scale of 1.7 it measures 170, and moving it left by 85
  // centres it.
  const markLeft = traces('M0,0H28L58,62L45,90Z', 1.7, WIDTH / 2 - 85, middle - 190)
  // Shares scale and position with the left half, because both are drawn in one coordinate system.
  // They are separate layers so that they can slide in from opposite sides, this one from above,
  // and meet at frame 20.
  const markRight = traces('M100,0H74L52,45L64,72Z', 1.7, WIDTH / 2 - 85, middle - 190)
  // Both halves of the mark spread this and add their own movement. The opening name repeats the
  // frames 44 and 54, so that all three vanish together.
  const opening = {
    o: moving([
      [0, 0],
      [12, 100],
      [44, 100],
      [54, 0],
    ]),
  }
  // Positions are offsets from where the traces already lie, so a building starts 60 too low and
  // ends at zero on the ground. With a delay of 9, the mall starts at 227, is opaque at 237 and
  // rests at 249.
  const rising = (/** @type {number} */ delay) => ({
    o: moving([
      [last + delay, 0],
      [last + delay + 10, 100],
    ]),
    p: moving([
      [last + delay, [0, 60, 0]],
      [last + delay + 22, [0, 0, 0]],
    ]),
  })
  // Building, scale, x of its centre, and delay in frames. The office comes first, then apartment,
  // residence and mall, whatever their order here. The x also names the layer, so it should stay
  // unique.
  const quarter = /** @type {const} */ ([
    [RESIDENCE, 0.42, 150, 6],
    [OFFICE, 0.62, 318, 0],
    [APARTMENT, 0.52, 490, 3],
    [MALL, 0.36, 640, 9],
  ])
  // On the short canvas this is about 769. The office at 0.62 then reaches up to about 409, well
  // below the closing name at a fifth of the height.
  const ground = height * 0.56
  return animation(name, WIDTH, height, 300, [
    lined('opening name', wordTraces('VELMORA+', 44, 42, WIDTH / 2, middle + 20), {
      width: 5,
      color: '#ffffff',
      change: {
        o: moving([
          [12, 0],
          [28, 100],
          [44, 100],
          [54, 0],
        ]),
      },
    }),
    filled('mark right', markRight, '#e59a62', {
      ...opening,
      p: moving([
        [0, [0, -70, 0]],
        [20, [0, 0, 0]],
      ]),
    }),
    filled('mark left', markLeft, '#ffffff', {
      ...opening,
      p: moving([
        [0, [0, 70, 0]],
        [20, [0, 0, 0]],
      ]),
    }),

    ...scenes.flatMap(({ building, title, from }) => {
      // Scenes start 55 frames apart, so each overlaps the next by one frame. The details are
      // complete at from + 36, which leaves 11 frames before the fade begins.
      const until = from + 56
      // Outline and details share this fade. The title starts 14 frames later but ends at the same
      // frame, so the scene disappears as a whole.
      const change = fade(from, until)
      // The ground line is part of the outline here and is scaled with it, so it runs from 90 to
      // 660.
      const place = (/** @type {string} */ data) => traces(data, 0.95, WIDTH / 2, middle + 90)
      return [
        lined(`${title} title`, wordTraces(title, 30, 80, WIDTH / 2, middle + 170), {
          width: 3.4,
          color: '#ffffff',
          change: fade(from + 14, until),
        }),
        drawn(`${title} details`, place(`${building.windows} ${building.doors}`), {
          from: from + 10,
          to: from + 36,
          width: 3,
          change,
        }),
        drawn(`${title} outline`, place(`${building.outline} M-300,0 H300`), {
          from,
          to: from + 26,
          width: 3,
          change,
        }),
      ]
    }),

    lined('closing name', wordTraces('VELMORA+', 46, 42, WIDTH / 2, height * 0.2), {
      width: 5,
      color: '#ffffff',
      change: {
        o: moving([
          [last + 24, 0],
          [last + 40, 100],
        ]),
      },
    }),
    ...quarter.map(([building, scale, x, delay]) =>
      lined(
        `quarter ${x}`,
        traces(`${building.outline} ${building.windows} ${building.doors}`, scale, x, ground),
        {
          width: 2.6,
          color: '#ffffff',
          change: rising(delay),
        },
      ),
    ),
    drawn('quarter ground', traces(`M40,0 H710`, 1, 0, ground), { from: last, to: last + 24, width: 2.6 }),
    filled(
      'sun',
      traces('M-120,0 a120,120 0 1 1 240,0 a120,120 0 1 1 -240,0Z', 1, 470, ground - 250),
      '#e59a62',
      {
        o: moving([
          [last + 4, 0],
          [last + 26, 85],
        ]),
        p: moving([
          [last + 4, [0, 180, 0]],
          [last + 54, [0, 0, 0]],
        ]),
      },
    ),

    backdrop('evening', '#064c8a', {
      o: moving([
        [last - 8, 0],
        [last + 6, 100],
      ]),
    }),
    ...scenes
      .slice(1)
      .reverse()
      .map(({ title, color, from }) =>
        backdrop(`${title} colour`, color, {
          o: moving([
            [from - 8, 0],
            [from + 4, 100],
          ]),
        }),
      ),
    backdrop('colour', scenes[0].color),
  ])
}

/** The animations on the static-content host, by file name. */
export const hostAnimations = {
  'FTUE-First-Page': firstRun('FTUE-2', TALL),
  'FTUE-Size-1373px': firstRun('FTUE-2', SHORT),
  'Mall-Loading-Animation': mall(TALL),
  'Mall-Loading-Animation-Size-1373px': mall(SHORT),
  'Apartment-Loading-Animation-size-1663px': apartment(TALL),
  'Apartment-Loading-Animation-size-1373px': apartment(SHORT),
  'Office-Loading-Animation-Size-1663px': office(TALL),
  'Office-Loading-Animation-Size-1373px': office(SHORT),
  'Residential-Loading-Animation-size-1663px': residence(TALL),
  'Residential-Loading-Animation-size-1373px': residence(SHORT),
}

/** The animations that are part of the app. */
export const localAnimations = {
  'first-run': hostAnimations['FTUE-First-Page'],
  'office-tall': office(TALL),
  'office-short': office(SHORT),
  'apartment-tall': apartment(TALL),
  'apartment-short': apartment(SHORT),
  'residence-tall': residence(TALL),
  'residence-short': residence(SHORT),
}
