// @ts-check
/** Pictures of single features, by their path under `src/static/img` without extension. */
import { area, at, dot, lines, rect, SOFT, stroke } from './draw.js'
import { word } from './letters.js'
import { yuanSign } from './marks.js'
import { DONE, FAILED, FORMATS, GREY, MAIN, PALE, WAITING, WHITE } from './palette.js'
import { glyph } from './shapes.js'
import { fill, svg } from './svg.js'
import { flat, state, toned } from './tones.js'

/** The icon of a step in a timeline, white on the step's coloured dot. @param {string} name */
const step = (name) => flat(glyph(name, 'bold'), WHITE, 0.94)

/**
 * The label of a member level: a crown and the level's name on a shiny plate.
 * @param {string} name
 * @param {[from: string, to: string, text: string]} metal
 */
function level(name, [from, to, text]) {
  // Laid out first, because the width of the plate depends on the width of the word.
  const label = word(name, 13, 15, 34)
  // The word starts at x = 40, right of the crown, so 54 is those 40 units and a margin of 14
  // after the word. A word 70.4 wide gives 124.4, rounded to 124.
  const width = Math.round(label.width + 54)
  // The plate is painted first, so that the crown and the letters lie on it. Its radius of 18 is
  // half the height of 36, which makes the ends round. On a grid of 256, the crown at .094 is
  // about 24 wide and ends near x = 35, before the word. Each label uses the id `metal`, so labels
  // put inline into one page would all take the first gradient.
  return svg(
    width,
    36,
    `<linearGradient id="metal" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`,
    rect(0, 0, width, 36, 18, 'url(#metal)'),
    `<g transform="translate(11 6) scale(.094)">${fill(glyph('crown-simple', 'fill'), text)}</g>`,
    `<g transform="translate(40 11.5)">${fill(label.shape, text)}</g>`,
  )
}
/**
 * This label and the next three are each made once and listed under two paths, in `levels` and in
 * `kit`. A change here reaches both.
 */
const silver = level('SILVER', ['#eef1f6', '#c3cad8', '#566179'])
const select = level('SELECT', ['#dfe9f5', '#9fb9d8', '#34527a'])
const gold = level('GOLD', ['#fbe9c2', '#e3b768', '#7b5316'])
/**
 * The other way round than the three above: light text on a dark plate.
 */
const platinum = level('PLATINUM', ['#59617a', '#2b3145', '#f0dfc0'])
/**
 * Start and end of the gradient, to which each Zephra label adds its text colour. The `const` cast
 * keeps this a pair: with a plain `string[]`, the spread wouldn't match the tuple of three that
 * `level` takes.
 */
const DARK = /** @type {const} */ (['#3a3b40', '#131315'])

const levels = {
  'levels/lv_silber': silver,
  'levels/lv_attainSilber': select,
  'levels/lv_golden': gold,
  'levels/lv_platinum': platinum,
  'levels/lv_zephra_silber': level('SILVER', [...DARK, '#d9dde6']),
  'levels/lv_zephra_attainSilber': level('SELECT', [...DARK, '#b7cdea']),
  'levels/lv_zephra_golden': level('GOLD', [...DARK, '#ecc57d']),
  'levels/lv_zephra_platinum': level('PLATINUM', [...DARK, '#ffffff']),
}

/**
 * The star is an asterisk: three lines of about 16 units that cross at 12,12. The toast icons are
 * white, so they need a darker ground. The keys are the paths of the pictures, so another spelling
 * would give another path.
 */
const kit = {
  'kit/rightArrow': svg(14, 20, stroke('M3,3 L10,10 L3,17', PALE, 2)),
  'kit/star': svg(24, 24, stroke('M12,4 V20 M5,8 L19,16 M19,8 L5,16', '#e5493a', 3)),
  'kit/tag-member-sliver': silver,
  'kit/tag-member-selectSliver': select,
  'kit/tag-member-gold': gold,
  'kit/tag-member-platinum': platinum,
  'kit/toast-success': flat(glyph('check-circle'), WHITE),
  'kit/toast-fail': flat(glyph('x-circle'), WHITE),
  'kit/toast-info': flat(glyph('info'), WHITE),
}

/**
 * `select` is a bare tick on a grid of 48. Its points span 10 to 39 across and 14 to 35 down, so
 * the line of width 4 stays clear of the edges.
 */
const account = {
  'account/dexteritySpace': toned('office-chair', MAIN.office_building),
  'account/environmentalQuality': toned('wind', MAIN.office_building),
  'account/help': flat(glyph('info'), PALE),
  'account/hotActivity': toned('confetti', MAIN.office_building),
  'account/integral': toned('coins', '#d99a35'),
  'account/mooringManagement': toned('garage', MAIN.office_building),
  'account/notificatioAnnouncement': toned('megaphone-simple', MAIN.office_building),
  'account/passCode': toned('qr-code', MAIN.office_building),
  'account/propertyPayment': toned('wallet', MAIN.office_building),
  'account/propertyRepair': toned('wrench', MAIN.office_building),
  'account/robotFoodDelivery': toned('bowl-food', MAIN.office_building),
  'account/robotRecycling': toned('recycle', MAIN.office_building),
  'account/select': svg(48, 48, stroke('M10,25 L20,35 L39,14', MAIN.office_building, 4)),
  'account/temporaryParking': toned('car-simple', MAIN.office_building),
  'account/visitor': toned('user-plus', MAIN.office_building),
  'account/valueShopping': toned('shopping-bag', MAIN.office_building),
}

const arrowInRing = (/** @type {string} */ color) => flat(glyph('arrow-circle-right', 'light'), color)
/**
 * Isn't in `features`, so code that goes through that record doesn't meet it. Its white twin is,
 * as `project/getStarted`.
 */
export const getStartedBlack = arrowInRing('#000000')
const project = {
  'project/getStarted': arrowInRing(WHITE),
  'project/loadingFail': toned('image-broken', '#9aa3b5'),
}

/**
 * The `apply-status` pictures in `application` use `FAILED` and `WAITING` too, so a change in the
 * palette reaches both groups.
 */
const payment = {
  'payment/invoice-failed': state('x', FAILED),
  'payment/invoice-processing': state('hourglass-medium', WAITING),
}

/**
 * The icons from `step` and the yuan sign are white and rely on a coloured dot behind them, while
 * the `first-` ones get their colour through `state`. `yuanSign` is already a shape, so it goes to
 * `flat` without `glyph`.
 */
const progress = {
  'timeline/arrows-down': flat(glyph('caret-down'), PALE),
  'timeline/arrows-right': flat(glyph('caret-right'), PALE),
  'timeline/cancel': step('x'),
  'timeline/done': step('check'),
  'timeline/pay': flat(yuanSign, WHITE, 1),
  'timeline/payDone': step('wallet'),
  'timeline/time': step('clock'),
  'timeline/toBeConfirm': step('dots-three'),
  'timeline/first-CANCELLED': state('x', '#e33125'),
  'timeline/first-COMPLETED': state('check', DONE),
  'timeline/first-PENDING': state('clock', WAITING),
  'timeline/first-TO_BE_CONFIRMED': state('dots-three', '#6f8fc7'),
  'timeline/first-TO_BE_PAID': state('wallet', '#e08a3c'),
}

const application = {
  'application/add': flat(glyph('plus-circle'), MAIN.residence),
  'application/zephra-add': flat(glyph('plus-circle'), MAIN.zephra),
  'application/close': flat(glyph('x-circle', 'fill'), '#b9bec9'),
  'application/common-apply-subtract': flat(glyph('minus-circle'), GREY),
  'application/file': toned('file-text', '#6f8fc7'),
  'application/goods-delete': flat(glyph('trash'), GREY),
  'application/info': flat(glyph('info'), PALE),
  'application/apply-status-success': state('check', DONE),
  'application/apply-status-reject': state('x', FAILED),
  'application/apply-status-backout': state('arrow-u-up-left', WAITING),
}

/** A frame for cards of any size. It has no `viewBox`, so the dashes aren't stretched with the picture. */
const dashedFrame = (/** @type {string} */ color, radius = 10) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="100%" height="100%"><rect x=".75" y=".75" width="100%" height="100%" style="width:calc(100% - 1.5px);height:calc(100% - 1.5px)" rx="${radius}" fill="none" stroke="${color}" stroke-width="1.5" stroke-dasharray="7 5"/></svg>\n`

/** @param {string} body */
const licence = (body) =>
  svg(
    360,
    240,
    rect(2, 2, 356, 236, 14, '#f3f7fd'),
    rect(2, 2, 356, 236, 14, 'none', 'stroke="#c4d3ea" stroke-width="3"'),
    body,
  )
/** A label and its value on a document, as two bars. */
const labelledBar = (/** @type {number} */ x, /** @type {number} */ y, /** @type {number} */ width) =>
  lines(x, y, [width * 0.45], '#9db2d6', 0, 7) + rect(x + width * 0.52, y, width * 0.48, 7, 3.5, '#cfdaec')
/**
 * Rows start 26 apart and bars are 7 high: three rows from y = 38 lie at 38, 64 and 90, and end at
 * 97. In a row, the label takes 45% of the width, the gap 7% and the value 48%. For a width of
 * 200, that's 0 to 90 and 104 to 200.
 */
const labelledBars = (
  /** @type {number} */ x,
  /** @type {number} */ y,
  /** @type {number} */ width,
  /** @type {number} */ count,
) => Array.from({ length: count }, (_, row) => labelledBar(x, y + row * 26, width)).join('')

/**
 * Each entry of `FORMATS` gets a border, so each needs a colour in `MAIN`. The left and right
 * pictures are mirror images and should change together: in the `msg` pair, matching x values add
 * up to the width of 64, such as 56 and 8 for the dots. The second licence ends in a bar code of
 * 16 bars, 9 apart, where every third one is 6 wide instead of 3. The last starts at 135 and ends
 * at 141.
 */
const parking = {
  ...Object.fromEntries(
    FORMATS.map((format) => [`parking/card-border-${format}`, dashedFrame(MAIN[format])]),
  ),
  'parking/add-photo-border': dashedFrame('#b5bccb', 6),
  'parking/add-photo-camera': flat(glyph('camera-plus'), '#8b93a5'),
  'parking/edit': flat(glyph('pencil-simple'), GREY),
  'parking/green-leaf': flat(glyph('leaf', 'fill'), DONE),
  'parking/left-line': svg(
    120,
    4,
    '<linearGradient id="fade"><stop stop-color="#c3c8d3" stop-opacity="0"/><stop offset="1" stop-color="#c3c8d3"/></linearGradient><path fill="url(#fade)" d="M0,1H120V3H0Z"/>',
  ),
  'parking/right-line': svg(
    120,
    4,
    '<linearGradient id="fade"><stop stop-color="#c3c8d3"/><stop offset="1" stop-color="#c3c8d3" stop-opacity="0"/></linearGradient><path fill="url(#fade)" d="M0,1H120V3H0Z"/>',
  ),
  'parking/m-parking-msg-left': svg(
    64,
    24,
    stroke('M2,12 H26', '#dcc6b3', 2) +
      area('M30,12 l8,-7 l8,7 l-8,7Z', '#e0a67e') +
      dot(56, 12, 4, '#c87035'),
  ),
  'parking/m-parking-msg-right': svg(
    64,
    24,
    stroke('M38,12 H62', '#dcc6b3', 2) +
      area('M18,12 l8,-7 l8,7 l-8,7Z', '#e0a67e') +
      dot(8, 12, 4, '#c87035'),
  ),
  'parking/userLicensePhoto1': licence(
    at(
      28,
      30,
      1,
      rect(0, 0, 150, 11, 5.5, '#5d7fb8') + labelledBars(0, 38, 200, 3) + labelledBars(0, 116, 304, 2),
    ) +
      at(262, 62, 0.3, fill(glyph('car-profile', 'fill'), '#9db2d6')) +
      `<circle cx="300" cy="196" r="24" fill="none" stroke="#e08a7d" stroke-width="4" stroke-opacity=".8"/>`,
  ),
  'parking/userLicensePhoto2': licence(
    at(28, 30, 1, rect(0, 0, 110, 11, 5.5, '#5d7fb8') + labelledBars(0, 38, 304, 4)) +
      at(
        28,
        176,
        1,
        [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15]
          .map((bar) => rect(bar * 9, 0, bar % 3 ? 3 : 6, 34, 0, '#7486a8'))
          .join(''),
      ),
  ),
  'parking/order': toned('clipboard-text', MAIN.office_building),
  'parking/payType': toned('wallet', MAIN.office_building),
}

/**
 * The frame is a second rectangle without fill. Its line of width 3 reaches 1.5 beyond the
 * rectangle, and the inset of 2 keeps that inside the picture. `body` comes last, so that it's
 * painted over the card.
 */
const idCard = (/** @type {string} */ body) =>
  svg(
    360,
    228,
    rect(2, 2, 356, 224, 18, '#eef4fc'),
    rect(2, 2, 356, 224, 18, 'none', 'stroke="#c4d3ea" stroke-width="3"'),
    body,
  )
/** Samples beside the fields for photos of documents: both sides of an identity card, and a licence. */
export const idCardSides = {
  'parking/userCardLeftNumber': idCard(
    labelledBars(28, 36, 180, 4) +
      labelledBar(28, 188, 300) +
      rect(238, 32, 94, 120, 10, '#d5e1f3') +
      dot(285, 78, 22, '#9db2d6') +
      area('M247,152 a38,42 0 0 1 76,0Z', '#9db2d6'),
  ),
  'parking/userCardRightNumber': idCard(
    dot(72, 74, 36, '#f1c9bf') +
      at(
        72,
        74,
        1.3,
        area(
          'M0,-17 l5,10.4 11.4,1.6 -8.3,8 2,11.4 -10.1,-5.4 -10.1,5.4 2,-11.4 -8.3,-8 11.4,-1.6Z',
          '#e08a7d',
        ),
      ) +
      rect(132, 48, 190, 14, 7, '#7486a8') +
      rect(132, 82, 190, 20, 10, '#5d7fb8') +
      labelledBar(84, 156, 220) +
      labelledBar(84, 186, 220),
  ),
  'parking/userLicensePhoto': svg(
    240,
    240,
    rect(0, 0, 240, 240, 18, SOFT.haze),
    at(52, 40, 0.53, fill(glyph('file-lock', 'duotone'), '#9aa8c2')),
    lines(64, 194, [112], SOFT.cloud, 0, 10),
  ),
}

/** Shown while the page of a space is loading. */
const spaceSkeleton = svg(
  750,
  1180,
  rect(0, 0, 750, 460, 0, '#eceff5'),
  at(311, 166, 0.5, fill(glyph('image', 'light'), '#cfd6e3')),
  rect(32, 496, 330, 40, 10, '#e6eaf2'),
  rect(32, 556, 480, 24, 8, '#eef1f6'),
  ...[0, 1, 2, 3].map(
    (item) => dot(72 + item * 170, 660, 34, '#eceff5') + rect(32 + item * 170, 710, 80, 18, 8, '#eef1f6'),
  ),
  rect(32, 776, 686, 180, 18, '#f1f3f8'),
  lines(64, 812, [420, 560, 300], '#e4e8f0', 42, 20),
  rect(32, 990, 686, 150, 18, '#f1f3f8'),
  lines(64, 1026, [360, 520], '#e4e8f0', 42, 20),
)

/**
 * Each group has a folder of its own in its keys, so no group overwrites another when `features`
 * spreads them.
 */
const space = {
  'space/space-detail': spaceSkeleton,
}

/** @type {Record<string, string>} */
export const features = {
  ...levels,
  ...kit,
  ...account,
  ...project,
  ...payment,
  ...progress,
  ...application,
  ...parking,
  ...space,
}
