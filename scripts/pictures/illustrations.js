// @ts-check
/** Pictures for empty lists, results and waiting states: one object on a pale disc, with a badge for the state. */
import { SOFT, area, at, dot, lines, rect, stroke, tilt } from './draw.js'
import { glyph } from './shapes.js'
import * as thing from './subjects.js'
import { svg } from './svg.js'

/**
 * These colours go as plain strings straight into the markup. The line has to stay above the
 * tables, because `plantLeft`, `drawings`, `scenes` and `faceRules` read the colours while the
 * module loads. The functions in `decorations` read them later, when a picture is put together. A
 * name that `SOFT` lacks would be undefined, and the shadow's `fill` would then contain that word.
 */
const { haze, mist, cloud, steel, slate, deep, white, peach, amber, sky, blue, hair, green, gold } = SOFT

/**
 * `scene` hands this size to `svg` for each picture it builds, while `ufo` and `faceRule` pass
 * sizes of their own. The proportions are 4 to 3, the same as the 600 by 450 that `photos.js` asks
 * for, so one unit here becomes 1.25 pixels there. Positions don't follow from this number: the
 * disc, badges and shadow are placed around a fixed x of 240, so a new width also means moving
 * them.
 */
const WIDTH = 480
/**
 * The fixed vertical positions are chosen for this height. The disc has its centre at 172 and a
 * radius of 138, so it reaches from 34 to 310. The ground bars end at 302 and the shadow of
 * floating objects at 308, both still within the disc's height.
 */
const HEIGHT = 360
/**
 * The top edge of the ground bars, with y growing downwards. `standing` puts the subject's origin
 * here, so a standing object needs its origin at its foot and its body at negative y. In
 * 'under-repair', for example, the large gear is placed at -96, which is 296 - 96 = 200 in the
 * picture. Scaling happens around that origin, so a plant at 0.9 or a tower at 0.62 still touches
 * the ground. Moving this line moves subjects and surroundings together, but not the badges or the
 * shadow, which have their own numbers.
 */
const GROUND = 296

/** Small things around the object. The pictures use them in turn. */
const decorations = [
  () =>
    at(392, 92, 0.42, thing.cloudShape(mist)) +
    at(96, 132, 0.3, thing.cloudShape(mist)) +
    dot(372, 190, 5, peach),
  () =>
    stroke('M88,120 h18 M97,111 v18', sky, 5) +
    dot(396, 130, 9, mist) +
    dot(378, 82, 5, peach) +
    dot(112, 216, 5, cloud),
  () =>
    stroke('M380,96 h16 M388,88 v16', peach, 5) +
    dot(92, 112, 8, mist) +
    dot(110, 84, 4, sky) +
    dot(402, 210, 5, cloud),
]

/**
 * @param {number} index of the picture
 * @param {...string} content
 */
const scene = (index, ...content) =>
  svg(WIDTH, HEIGHT, dot(240, 172, 138, haze), decorations[index % decorations.length]?.() ?? '', ...content)

/**
 * An object that stands on the ground.
 * @param {string} subject
 * @param {Parameters<typeof thing.badge>[0] | ''} [state]
 * @param {string} [surroundings] drawn behind it
 */
const standing =
  (subject, state = '', surroundings = '', x = 240) =>
  (/** @type {number} */ index) =>
    scene(
      index,
      rect(70, GROUND, 340, 6, 3, mist),
      rect(424, GROUND, 18, 6, 3, mist),
      rect(40, GROUND, 12, 6, 3, mist),
      surroundings,
      at(x, GROUND, 1, subject),
      state && at(336, 238, 1, thing.badge(state)),
    )

/**
 * An object that floats above its shadow.
 * @param {string} subject
 * @param {Parameters<typeof thing.badge>[0] | ''} [state]
 */
const floating =
  (subject, state = '', y = 168, scale = 1) =>
  (/** @type {number} */ index) =>
    scene(
      index,
      `<ellipse cx="240" cy="300" rx="84" ry="8" fill="${mist}"/>`,
      at(240, y, scale, subject),
      state && at(330, 232, 1, thing.badge(state)),
    )

/**
 * Finished markup that many pictures share, made once. It is passed as the surroundings, so it
 * lies above the disc and the decorations but behind the subject, and a wide subject may cover
 * part of it. Since it is a string, other objects can be joined to it with `+`, as 'no-goods' does
 * with a second, smaller gift; what is joined later is drawn on top.
 */
const plantLeft = at(112, GROUND, 0.9, thing.plant())
/**
 * For subjects that leave more room on this side. Badges of standing pictures sit at x 336, only
 * 36 from this plant, and are drawn after it. In `drawings` it therefore appears only with
 * pictures that have no badge; `networkError` in `scenes` combines both, with the badge in front.
 */
const plantRight = at(372, GROUND, 0.9, thing.plant())
/**
 * A quiet background in the same colour as the ground bars, for subjects in the middle. The two
 * scales differ, so the towers get different heights, yet both stand on the ground because their
 * origin is at the foot. The 'sign-success' and 'sign-fail' pictures share it, so they differ only
 * in the pin's colour and the badge.
 */
const towers = at(120, GROUND, 0.8, thing.tower(mist)) + at(366, GROUND, 0.62, thing.tower(mist))

/** @type {Record<string, (index: number) => string>} */
const drawings = {
  'no-message': floating(thing.bubbles(), '', 176, 1.2),
  'no-signal': standing(thing.antenna(), 'failed', plantLeft),
  'pay-loading': standing(
    thing.phone(at(0, -18, 0.8, thing.coin(44, false)) + lines(-32, 36, [64, 40], mist)),
    'waiting',
    plantLeft,
  ),
  'no-parking-fee': standing(at(44, 0, 0.9, thing.car()), '', at(142, GROUND, 1, thing.parkingSign())),
  'no-coupon': floating(thing.tickets(), '', 176, 1.1),
  404: floating(thing.plug(), '', 172),
  505: standing(thing.server(), 'warning', plantLeft),
  retry: floating(
    thing.cloudShape() + stroke('M34,-2 a32,32 0 1 0 -4,24 M36,-22 v22 h-22', white, 9),
    '',
    168,
    1.35,
  ),
  'under-repair': standing(
    at(0, -96, 1, thing.gear(58, sky)) +
      at(64, -152, 1, thing.gear(32, peach)) +
      at(4, -60, 1.3, thing.wrench()),
    '',
    at(346, GROUND, 0.7, thing.cone()),
  ),
  lost: floating(thing.ufo(), '', 134),
  'network-break': standing(
    thing.phone(
      at(0, -8, 0.46, thing.cloudShape(sky)) +
        stroke('M-8,-10 L8,6 M8,-10 L-8,6', white, 6) +
        lines(-28, 42, [56], mist),
    ),
    '',
    plantRight,
  ),
  empty: standing(
    at(0, 0, 1.05, thing.box()),
    '',
    stroke('M240,150 q-26,-20 -4,-38 q22,-16 4,-36', cloud, 5, 'stroke-dasharray="10 11"'),
  ),
  crowd: standing(thing.crowd(), '', towers),
  'no-activity-date': standing(thing.calendar(), 'none', plantLeft),
  'no-activity': standing(thing.tent(), '', plantRight),
  'no-notice': floating(thing.bell(), '', 170, 1.15),
  'no-invitation': floating(thing.openEnvelope(at(0, 0, 0.62, thing.person())), '', 178, 1.1),
  'no-identity': floating(thing.idCard(), 'none', 172),
  'no-car-info': standing(
    thing.carFront(lines(-26, -38, [52], cloud, 10, 8)),
    '',
    at(348, 130, 1, thing.badge('unknown')),
  ),
  'no-goods': standing(thing.gift(), '', plantLeft + at(352, GROUND, 0.42, thing.gift())),
  'no-ticket': standing(thing.receipt(), 'none', plantLeft),
  'no-order': standing(thing.clipboard(), '', plantRight),
  'unauthorized-app': standing(
    thing.phone(
      [0, 1, 2, 3, 4, 5]
        .map((app) =>
          rect(
            -36 + (app % 2) * 40,
            -60 + Math.floor(app / 2) * 40,
            32,
            32,
            9,
            [sky, peach, mist, sky, peach, mist][app] ?? mist,
          ),
        )
        .join(''),
    ),
    '',
    plantLeft +
      at(
        332,
        214,
        1,
        dot(0, 0, 40, white) +
          stroke('M-11,-4 v-8 a11,11 0 0 1 22,0 v8', slate, 6) +
          rect(-19, -5, 38, 28, 7, amber),
      ),
  ),
  'no-shuttle-bus-info': standing(at(-20, 0, 0.98, thing.bus()), '', at(380, GROUND, 0.9, thing.busStop())),
  'shuttle-bus-end': standing(at(0, 0, 1, thing.bus()), 'done', towers),
  'verify-has-passed': floating(thing.shield() + stroke('M-26,-2 L-6,18 L30,-20', white, 13), '', 172, 1.15),
  'no-repair-order': standing(
    at(0, 0, 1, thing.toolbox()),
    '',
    at(196, 176, 0.9, tilt(-20, 0, 0, thing.wrench())) + at(284, 172, 1, thing.gear(24, steel)),
  ),
  'no-bind-parking-info': standing(
    area('M-150,0 L-112,-74 H112 L150,0Z', cloud) +
      stroke('M-112,-74 L-150,0 M-38,-74 L-50,0 M38,-74 L50,0 M112,-74 L150,0', white, 7),
    '',
    at(240, 222, 0.9, thing.parkingSign()),
  ),
  'no-pending-point': standing(thing.coins(), 'waiting'),
  'no-robot-score': standing(thing.robot(), '', plantLeft + at(350, GROUND - 24, 0.55, thing.coin())),
  'no-pay-record': standing(thing.wallet(), '', plantLeft),
  'pay-success': standing(
    thing.phone(at(0, -18, 0.8, thing.coin(44, false)) + lines(-32, 36, [64, 40], mist)),
    'done',
    plantLeft,
  ),
  'no-residence-info': standing(thing.house(), '', plantLeft + at(364, GROUND, 0.5, thing.tower(cloud))),
  departure: standing(at(52, 0, 0.9, thing.car()), '', at(196, GROUND, 1, thing.barrier(true))),
  'info-submit': floating(thing.paperPlane(), '', 170, 1.25),
  'no-scan-car': standing(at(0, -20, 0.72, thing.car()), '', at(240, 220, 1, thing.viewfinder(216, 150))),
  'no-locker': standing(thing.lockers(), '', plantRight),
  'locker-success': standing(thing.lockers(2), 'done'),
  'locker-fail': standing(thing.lockers(), 'failed'),
  'locker-expired': standing(thing.lockers(4), 'waiting'),
  'sign-success': standing(at(0, -14, 1.05, thing.pin()), 'done', towers),
  'sign-fail': standing(at(0, -14, 1.05, thing.pin(steel)), 'failed', towers),
  'at-full-strength': standing(
    [-96, -32, 32, 96]
      .map((x, index) =>
        at(
          x,
          0,
          0.84,
          thing.person([blue, amber, sky, peach][index], [hair, '#6b5a50', '#8b6f5c', slate][index]),
        ),
      )
      .join('') + at(0, -134, 1, rect(-92, -18, 184, 26, 13, white) + rect(-86, -12, 172, 14, 7, amber)),
  ),
  'no-face-demand': floating(at(0, 6, 0.72, thing.face()) + thing.viewfinder(190, 190, steel), '', 174),
  'operational-demo': standing(
    thing.phone(
      rect(-36, -62, 72, 44, 10, sky) + lines(-36, -4, [72, 50], mist) + rect(-36, 40, 72, 24, 12, amber),
    ),
    '',
    plantLeft,
  ),
}
// The pointer must lie above the phone, but `standing` takes free drawings only for behind the
// subject, so it is inserted before the closing tag. The outer function receives the earlier
// drawing as `draw`; looking it up inside the new function would make it call itself forever. This
// has to run before `illustrations` calls the functions. Assigning to an existing key keeps its
// position, which matters because the position selects the decorations. Number-like keys come
// first, so 404 gets index 0, 505 gets 1 and 'no-message' gets 2. A new entry shifts the
// decorations of those after it.
drawings['operational-demo'] = (
  (draw) => (/** @type {number} */ index) =>
    draw(index).replace('</svg>', `${at(296, 248, 0.9, thing.pointer())}</svg>`)
)(drawings['operational-demo'] ?? standing(''))

/** @type {Record<string, string>} */
export const illustrations = Object.fromEntries(
  Object.entries(drawings).map(([name, draw], index) => [name, draw(index)]),
)

/** More pictures in the same style, which `build.js` and `photos.js` save under other paths. */
export const scenes = {
  noMessages: floating(at(0, 8, 1, thing.openEnvelope()), '', 170, 1.1)(1),
  submitted: standing(thing.clipboard(), 'done', plantLeft)(0),
  nothingFound: standing(
    at(0, 0, 0.9, thing.tower(cloud, 96, 5)),
    '',
    at(
      316,
      204,
      1,
      stroke('M30,30 L62,64', slate, 13) +
        dot(0, 0, 44, white) +
        stroke('M-40,0 a40,40 0 1 0 80,0 a40,40 0 1 0 -80,0Z', slate, 9) +
        stroke('M-14,-14 L14,14 M14,-14 L-14,14', cloud, 7),
    ),
  )(2),
  success: floating(
    dot(0, 0, 78, '#d6ecda') +
      dot(0, 0, 60, green) +
      stroke('M-26,2 L-8,20 L28,-18', white, 13) +
      stroke('M-104,-58 l-12,-10 M104,-58 l12,-10 M-112,30 h-14 M112,30 h14', gold, 6),
    '',
    166,
  )(2),
  invited: floating(thing.openEnvelope(at(0, 0, 0.62, thing.person())), 'done', 178, 1.1)(0),
  rated: standing(
    thing.phone(
      [-28, 0, 28].map((x) => at(x - 14, -40, 0.11, area(glyph('star', 'fill'), gold))).join('') +
        lines(-36, 12, [72, 72, 44], mist),
    ),
    'done',
    plantLeft,
  )(1),
  notPaid: standing(
    thing.phone(at(0, -18, 0.8, thing.coin(44, false)) + lines(-32, 36, [64, 40], mist)),
    'failed',
    plantLeft,
  )(2),
  noParkingOrders: standing(
    at(20, 0, 0.9, thing.car()),
    'none',
    at(140, GROUND, 0.9, thing.parkingSign()),
  )(1),
  developing: standing(
    stroke('M-60,0 V-196 M-84,-170 H96 M-60,-196 L-84,-170 M-60,-196 L40,-170 M72,-170 V-128', amber, 8) +
      rect(52, -128, 40, 22, 4, slate) +
      rect(-96, -176, 26, 26, 4, slate) +
      rect(-84, -8, 48, 8, 4, slate),
    '',
    at(290, GROUND, 0.8, thing.tower(sky, 96, 3)) + at(356, GROUND, 0.62, thing.cone()),
  )(0),
  networkError: standing(
    thing.phone(
      at(0, -8, 0.46, thing.cloudShape(sky)) +
        stroke('M-8,-10 L8,6 M8,-10 L-8,6', white, 6) +
        lines(-28, 42, [56], mist),
    ),
    'warning',
    plantRight,
  )(1),
}

/** A flying saucer, with a beam for light or dark pages. */
export const ufo = (/** @type {string} */ beam) => svg(240, 176, at(120, 62, 1, thing.ufo(beam)))

/**
 * @param {'done' | 'failed'} state
 * @param {string} [cover]
 */
const faceRule = (state, cover) =>
  svg(
    240,
    240,
    '<clipPath id="frame"><rect x="14" y="10" width="212" height="212" rx="28"/></clipPath>',
    `<g clip-path="url(#frame)">${rect(14, 10, 212, 212, 0, haze)}${at(120, 116, 1.04, thing.face(cover))}</g>`,
    at(204, 204, 0.92, thing.badge(state)),
  )

/** Good and bad examples for photos of the user's face. */
export const faceRules = {
  'standard-shooting': faceRule('done'),
  'cover-the-forehead': faceRule(
    'failed',
    area('M-60,-26 a60,58 0 0 1 120,0 l18,6 q4,8 -6,8 H-66Z', amber) +
      area('M-60,-34 a60,64 0 0 1 120,0 v6 H-60Z', peach),
  ),
  'cover-the-face': faceRule(
    'failed',
    area('M-46,8 q46,-16 92,0 v22 q-14,30 -46,30 q-32,0 -46,-30Z', white) +
      stroke('M-46,12 L-54,2 M46,12 L54,2 M-28,22 h56 M-24,34 h48', cloud, 4),
  ),
  'cover-the-eyes': faceRule(
    'failed',
    rect(-42, -20, 38, 30, 13, deep) +
      rect(4, -20, 38, 30, 13, deep) +
      stroke('M-5,-10 h10 M-42,-12 L-54,-16 M42,-12 L54,-16', deep, 5),
  ),
}
