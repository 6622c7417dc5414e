// @ts-check
/** Pictures of the points pages, in `src/pages/points/static`. */
import { area, at, dot, lines, rect, SOFT, stroke } from './draw.js'
import { word } from './letters.js'
import { zhi } from './marks.js'
import { ALIPAY, DONE, FAILED, GREY, INK, MAIN, PALE, WECHAT, WHITE } from './palette.js'
import { cut, disc, glyph, zoom } from './shapes.js'
import { coin, coins, receipt } from './subjects.js'
import { fill, svg } from './svg.js'
import { flat, onDisc, onTint, picture, toned } from './tones.js'

/**
 * Builds two tables of SVG drawings while the module loads: one holds plain strings, the other
 * adds a width and height to each drawing. Many entries just colour a glyph from the icon set,
 * while medal(), guide() and sampleReceipt() compose their drawings from parts. The tables call
 * these helpers at once, so the arrow functions and constants they need must stand above them. The
 * listed size may differ from the drawing's own: the picture for missing uploads is drawn on 480
 * by 360 and listed as 600 by 450, which keeps the ratio of 4 to 3.
 */
const GOLD = '#d99a35'

/**
 * A medal with the level of a member.
 * @param {string} rank
 * @param {string} metal
 * @param {string} shade
 */
const medal = (rank, metal, shade) => {
  // The numeral's measured width centres it on the medal at x = 100: a width of 30 would start it
  // at 85, so "I" and "III" both sit in the middle. In the drawing below, the ribbons come first
  // because the discs must cover their lower ends. The shade disc lies 4 lower than the metal one
  // and is 2 larger, so it shows as a rim at the bottom.
  const numeral = word(rank, 44, 18, 26)
  return svg(
    200,
    200,
    area('M60,12 H92 L110,84 H84Z', '#7b9cd6') + area('M140,12 H108 L90,84 H116Z', '#b4caee'),
    dot(100, 128, 62, shade),
    dot(100, 124, 60, metal),
    dot(100, 124, 47, '#fffaf0'),
    `<g transform="translate(${100 - numeral.width / 2} 102)">${fill(numeral.shape, shade)}</g>`,
  )
}

/**
 * Icons for the steps of a mall's guide to points, in the mall's colour.
 * @param {string} folder
 * @param {string} name
 * @param {string} color
 */
const guide = (folder, name, color) => ({
  [`${folder}/ok-${name}`]: onDisc(glyph('check', 'bold'), color),
  [`${folder}/step1${name}`]: onTint('shopping-bag', color),
  [`${folder}/step2${name}`]: onTint('identification-card', color),
  [`${folder}/step3${name}`]: onTint('qr-code', color),
})

/**
 * The sign is cut out of the disc, not painted on it, so the background shows through and one
 * colour is enough for the whole mark. Two icons share it: 'alipay-icon' at full size, and
 * 'aliPay-point' at 0.62, where the radius of 116 shrinks to about 72 on a pale disc of 120.
 */
const alipayMark = cut(disc(128, 128, 116), zoom(zhi, 1.15))

/** @type {Record<string, string>} */
export const pointsIcons = {
  'aliPay-point': picture(fill(disc(128, 128, 120), ALIPAY, 0.12), fill(zoom(alipayMark, 0.62), ALIPAY)),
  'alipay-icon': flat(alipayMark, ALIPAY, 1),
  'arrow-right': flat(glyph('caret-right'), PALE),
  'clear-point': onTint('clock-countdown', '#8a909e'),
  'copy-yet': flat(glyph('check-circle'), DONE),
  copy: flat(glyph('copy'), GREY),
  crmLv1: medal('I', '#c3cad8', '#8791a6'),
  crmLv2: medal('II', '#9fb9d8', '#5d7fa8'),
  crmLv3: medal('III', '#f0bf62', '#b98525'),
  crmLv4: medal('IV', '#59617a', '#2b3145'),
  'exchange-points': onTint('gift', FAILED),
  'integral-none': svg(
    480,
    360,
    dot(240, 172, 138, SOFT.haze),
    rect(70, 296, 340, 6, 3, SOFT.mist),
    at(240, 296, 1, coins()),
    stroke('M120,130 h18 M129,121 v18', SOFT.sky, 5) + dot(360, 110, 6, SOFT.peach),
  ),
  'integral-total': svg(120, 120, at(60, 56, 1.1, coin())),
  ...guide('chengyu', 'purple', '#7b5aa6'),
  ...guide('norvik', 'blue', '#3f7fc0'),
  ...guide('estmere', 'green', '#4f9a6b'),
  'photo-icon': flat(glyph('camera'), INK),
  'photo-point': onTint('camera', MAIN.office_building),
  'points-icon': toned('coins', GOLD),
  pointsDetail: flat(glyph('list-star'), GREY),
  'sale-point': onTint('shopping-bag', GOLD),
  'scan-icon': flat(glyph('scan'), INK),
  'scan-point': onTint('qr-code', MAIN.office_building),
  takePhotoByHead: svg(
    160,
    160,
    dot(80, 80, 78, WHITE),
    `<circle cx="80" cy="80" r="66" fill="#fff" stroke="#1f2329" stroke-width="4"/>`,
  ),
  tips: flat(glyph('info'), PALE),
  'vector-chrome': toned('google-chrome-logo', '#3f7fc0'),
  'vector-firefox': toned('globe-hemisphere-east', '#e08a3c'),
  'vector-safari': toned('compass', '#3f8fd0'),
  'wechat-icon': flat(glyph('wechat-logo', 'fill'), WECHAT),
  'wx-point': picture(
    fill(disc(128, 128, 120), WECHAT, 0.12),
    fill(zoom(glyph('wechat-logo', 'fill'), 0.66), WECHAT),
  ),
}

/**
 * Ready-made attributes for a text element. The labels stay real text, unlike the numerals on the
 * medals, so their look depends on the fonts where the SVG is rendered. sampleReceipt() reads this
 * while pointsPhotos is being built, so it must be set before that table.
 */
const TEXT = 'font-family="Noto Sans CJK SC, PingFang SC, sans-serif"'

/**
 * A sample receipt. Four labels point to what must be readable on the user's photo.
 * @param {[shop: string, date: string, number: string, amount: string]} labels
 */
function sampleReceipt(labels) {
  // Heights of the labels, in the order shop, date, number, amount. They follow the bars drawn
  // below to within 3 units: the date bars run from 162 to 176 and their label sits at 168.
  // Whoever moves a bar must change its row too.
  const rows = [74, 168, 214, 450]
  return svg(
    560,
    640,
    `<path d="M90,20 H390 V612 l-25,-16 l-25,16 l-25,-16 l-25,16 l-25,-16 l-25,16 l-25,-16 l-25,16 l-25,-16 l-25,16 l-25,-16 l-25,16Z" fill="#fff"/>`,
    rect(150, 58, 180, 26, 6, '#59617a'),
    lines(170, 104, [140], '#d5dae5', 0, 10),
    `<path d="M116,142 H364 M116,250 H364 M116,416 H364" stroke="#cfd5e1" stroke-width="3" stroke-dasharray="8 7"/>`,
    rect(116, 162, 84, 14, 5, '#aab3c5') + rect(236, 162, 128, 14, 5, '#59617a'),
    rect(116, 208, 84, 14, 5, '#aab3c5') + rect(218, 208, 146, 14, 5, '#59617a'),
    ...[0, 1, 2, 3].map(
      (item) =>
        rect(116, 276 + item * 34, 128 - item * 14, 12, 5, '#d5dae5') +
        rect(316, 276 + item * 34, 48, 12, 5, '#d5dae5'),
    ),
    rect(116, 442, 70, 20, 6, '#aab3c5') + rect(270, 438, 94, 28, 6, '#59617a'),
    ...Array.from({ length: 26 }, (_, bar) => rect(136 + bar * 8, 500, bar % 3 ? 3 : 5, 56, 0, '#59617a')),
    ...labels.map((label, index) => {
      // The marker sits at x = 370, inside the paper's right edge at 390, and a line leads to a
      // pill from 408 to 544 whose middle, 476, anchors the text. Pills are 40 high, so rows must
      // be more than 40 apart: those at 168 and 214 leave a gap of 6. The pill doesn't grow with
      // its text.
      const y = rows[index] ?? 0
      return (
        `<path d="M374,${y} H408" stroke="#f2a65a" stroke-width="4"/>` +
        dot(370, y, 7, '#f2a65a') +
        rect(408, y - 20, 136, 40, 20, '#f2a65a') +
        `<text x="476" y="${y + 8}" fill="#fff" font-size="23" font-weight="500" text-anchor="middle" ${TEXT}>${label}</text>`
      )
    }),
  )
}

/** @type {Record<string, { svg: string, width: number, height: number }>} */
export const pointsPhotos = {
  arrow: { svg: flat(glyph('caret-right'), PALE), width: 48, height: 48 },
  camera: { svg: flat(glyph('camera'), INK), width: 96, height: 96 },
  location: { svg: flat(glyph('map-pin'), INK), width: 96, height: 96 },
  scan: { svg: flat(glyph('scan'), INK), width: 96, height: 96 },
  star: { svg: flat(glyph('star', 'fill'), '#f2ab27'), width: 96, height: 96 },
  tip: { svg: flat(glyph('info'), PALE), width: 96, height: 96 },
  vonLv1: { svg: medal('I', '#c3cad8', '#8791a6'), width: 160, height: 160 },
  vonLv2: { svg: medal('II', '#f0bf62', '#b98525'), width: 160, height: 160 },
  vonLv3: { svg: medal('III', '#59617a', '#2b3145'), width: 160, height: 160 },
  'invoice-bg-zh': {
    svg: sampleReceipt(['店铺名称', '消费日期', '小票单号', '消费金额']),
    width: 560,
    height: 640,
  },
  'invoice-bg-en': { svg: sampleReceipt(['Shop', 'Date', 'Receipt no.', 'Amount']), width: 560, height: 640 },
  'upload-record-none': {
    svg: svg(
      480,
      360,
      dot(240, 172, 138, SOFT.haze),
      rect(70, 296, 340, 6, 3, SOFT.mist),
      at(226, 288, 1, receipt()),
      at(
        316,
        236,
        0.9,
        dot(0, 0, 48, WHITE) +
          `<g transform="translate(-34 -34) scale(.266)">${fill(glyph('camera', 'fill'), '#7b9cd6')}</g>`,
      ),
    ),
    width: 600,
    height: 450,
  },
}
