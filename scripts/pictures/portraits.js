// @ts-check
/** Default portraits for users without a photo, and the people and buildings on the identity cards. */
import { area, dot, rect, stroke } from './draw.js'
import { svg } from './svg.js'

const SKIN = '#f3cdb0'

/**
 * Head and shoulders at the lower edge of a square, 200 by 200.
 * @param {{ coat: string, shirt: string, hair: string, long?: boolean, tie?: string }} look
 */
const bust = ({ coat, shirt, hair, long, tie }) =>
  (long ? area('M56,92 a44,52 0 0 1 88,0 V136 a14,14 0 0 1 -14,14 H70 a14,14 0 0 1 -14,-14Z', hair) : '') +
  area('M28,206 a72,66 0 0 1 144,0Z', coat) +
  area('M80,140 h40 l-6,30 l-14,20 l-14,-20Z', shirt) +
  (tie ? area('M94,158 h12 l-3,9 l6,26 l-9,13 l-9,-13 l6,-26Z', tie) : '') +
  rect(86, 116, 28, 38, 14, '#e7b896') +
  area('M66,86 a34,36 0 0 1 68,0 v14 a34,36 0 0 1 -68,0Z', SKIN) +
  (long
    ? area('M62,98 a38,54 0 0 1 76,0 q-3,-20 -16,-28 q-24,14 -48,6 q-10,8 -12,22Z', hair)
    : area(
        'M63,92 C56,58 72,44 100,44 C130,44 144,60 137,92 q-3,-12 -9,-18 q-24,4 -44,-6 q-14,8 -21,24Z',
        hair,
      ))

/** Without a background, for coloured cards. @param {Parameters<typeof bust>[0]} look */
const standing = (look) =>
  svg(
    200,
    200,
    '<clipPath id="card"><path d="M0,0H200V200H0Z"/></clipPath>',
    `<g clip-path="url(#card)">${bust(look)}</g>`,
  )

const office = { coat: '#2f5f95', shirt: '#ffffff', hair: '#3c4660', tie: '#d98a50' }
const home = { coat: '#d98a50', shirt: '#fff3e8', hair: '#5d4538', long: true }
const shop = { coat: '#7a5c92', shirt: '#f4eef8', hair: '#4b3a4f', long: true }
const resident = { coat: '#6f9a78', shirt: '#ffffff', hair: '#54463c' }

/** A white person on a grey disc that lets the background through. */
const defaultPortrait = svg(
  200,
  200,
  '<clipPath id="round"><circle cx="100" cy="100" r="100"/></clipPath>',
  `<g clip-path="url(#round)">${rect(0, 0, 200, 200, 0, '#000', 'fill-opacity="0.1"')}${dot(100, 82, 36, '#fff')}${area('M30,206 a70,72 0 0 1 140,0Z', '#fff')}</g>`,
)

export const portraits = {
  'account/OfficeHeadPortrait': defaultPortrait,
  'account/apartmentHeadPortrait': defaultPortrait,
  'account/ZephraHeadPortrait': defaultPortrait,
  'account/ZephraOfficeHeadPortrait': defaultPortrait,
  'home/office-head-portrait-2': defaultPortrait,
  'home/apartment-head-portrait-2': defaultPortrait,
  'identity/office_head': standing(office),
  'identity/residence_head': standing(resident),
  'identity/apartment_head': standing(home),
  'identity/retail_head': standing(shop),
}

/**
 * Buildings on the identity cards, in light shades of the card's colour.
 * @param {string} color
 * @param {string} drawing
 */
const building = (color, drawing) => svg(240, 200, `<g color="${color}">${drawing}</g>`)
const pane = (/** @type {number} */ x, /** @type {number} */ y, width = 14, height = 16) =>
  rect(x, y, width, height, 3, '#fff', 'fill-opacity="0.8"')
const block = (
  /** @type {number} */ x,
  /** @type {number} */ top,
  /** @type {number} */ width,
  /** @type {number} */ opacity,
) => rect(x, top, width, 190 - top, 8, 'currentColor', `fill-opacity="${opacity}"`)
const grid = (
  /** @type {number} */ x,
  /** @type {number} */ y,
  /** @type {number} */ columns,
  /** @type {number} */ rows,
  gap = 24,
) =>
  Array.from({ length: columns * rows }, (_, index) =>
    pane(x + (index % columns) * gap, y + Math.floor(index / columns) * 28),
  ).join('')
const ground = rect(10, 188, 220, 5, 2.5, 'currentColor', 'fill-opacity="0.35"')
const tree = (/** @type {number} */ x) =>
  rect(x - 2, 160, 4, 30, 2, 'currentColor', 'fill-opacity="0.5"') +
  `<ellipse cx="${x}" cy="150" rx="16" ry="22" fill="currentColor" fill-opacity="0.35"/>`

export const houses = {
  'identity/house_1': building(
    '#064c8a',
    block(34, 84, 60, 0.18) +
      grid(46, 98, 2, 3) +
      block(88, 24, 76, 0.34) +
      grid(100, 40, 2, 5, 32) +
      block(158, 64, 54, 0.22) +
      grid(168, 80, 2, 3, 20) +
      ground,
  ),
  'identity/house_2': building(
    '#c87035',
    block(58, 92, 124, 0.24) +
      `<path fill="currentColor" fill-opacity="0.42" d="M40,98 L112,36 a12,12 0 0 1 16,0 L200,98 a5,5 0 0 1 -3,9 H43 a5,5 0 0 1 -3,-9Z"/>` +
      pane(76, 122, 24, 24) +
      pane(140, 122, 24, 24) +
      rect(108, 140, 24, 50, 5, '#fff', 'fill-opacity="0.8"') +
      tree(32) +
      tree(210) +
      ground,
  ),
  'identity/house_3': building(
    '#c87035',
    block(48, 52, 64, 0.34) +
      grid(60, 68, 2, 4, 26) +
      block(118, 80, 74, 0.22) +
      grid(130, 96, 3, 3, 20) +
      rect(116, 74, 78, 8, 4, 'currentColor', 'fill-opacity="0.4"') +
      tree(28) +
      tree(212) +
      ground,
  ),
  'identity/house_4': building(
    '#644a79',
    block(40, 84, 160, 0.22) +
      [0, 1, 2, 3]
        .map(
          (part) =>
            `<path fill="currentColor" fill-opacity="${part % 2 ? 0.28 : 0.48}" d="M${32 + part * 44},62 h44 v30 a22,18 0 0 1 -44,0Z"/>`,
        )
        .join('') +
      rect(56, 126, 56, 40, 6, '#fff', 'fill-opacity="0.8"') +
      rect(130, 126, 48, 64, 6, '#fff', 'fill-opacity="0.8"') +
      ground,
  ),
}

/** White line drawings on the coloured tiles of the first run, where the user chooses a kind of building. */
const outline = (/** @type {string} */ data) => svg(160, 200, stroke(data, '#fff', 3.5))
export const tiles = {
  'project/Office': outline(
    'M14,188 H146 M34,188 V70 L76,48 V188 M76,188 V20 H124 V188 M48,84 V92 M48,108 V116 M48,132 V140 M62,78 V86 M62,102 V110 M62,126 V134 M92,40 H108 M92,62 H108 M92,84 H108 M92,106 H108 M92,128 H108 M92,150 H108',
  ),
  'project/Apartment': outline(
    'M14,188 H146 M40,188 V42 a8,8 0 0 1 8,-8 H112 a8,8 0 0 1 8,8 V188 M68,188 V160 a12,12 0 0 1 24,0 V188 M58,58 h14 v16 h-14Z M88,58 h14 v16 h-14Z M58,92 h14 v16 h-14Z M88,92 h14 v16 h-14Z M52,126 H108 M52,126 V138 H108 V126 M66,126 V138 M80,126 V138 M94,126 V138',
  ),
  'project/Mall': outline(
    'M14,188 H146 M30,188 V104 M130,188 V104 M24,70 L36,44 H124 L136,70 M24,70 a14,14 0 0 0 28,0 a14,14 0 0 0 28,0 a14,14 0 0 0 28,0 a14,14 0 0 0 28,0 Z M44,118 H84 V152 H44Z M98,188 V118 H118 V188',
  ),
}
