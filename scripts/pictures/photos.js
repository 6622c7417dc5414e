// @ts-check
/** Pictures that the app has as PNG or JPG, by path with extension. */
import { logo, logoPicture, mark } from './brand.js'
import { area, at, dot, lines, rect, SOFT, stroke } from './draw.js'
import { idCardSides } from './features.js'
import { illustrations, scenes } from './illustrations.js'
import { DONE, FAILED, FORMATS, GREY, MAIN, PALE, WAITING, WHITE } from './palette.js'
import { pointsPhotos } from './points.js'
import { disc, glyph, layers, zoom } from './shapes.js'
import { HEIGHT, overlays, skyline, WIDTH } from './skyline.js'
import { openEnvelope, person, plant, robot, tower } from './subjects.js'
import { fill, svg } from './svg.js'
import { flat, state } from './tones.js'

/** @typedef {{ svg: string, width: number, height: number }} Photo */

/** @type {(picture: string, width: number, height?: number) => Photo} */
const photo = (picture, width, height = width) => ({ svg: picture, width, height })

/** Every illustration has these proportions. */
const illustration = (/** @type {string} */ picture) => photo(picture, 600, 450)

/**
 * Pale partners of the colours in `MAIN`, used for the card's background and its towers.
 * `invitationCard` looks up each entry of `FORMATS` here, so a new format needs a colour too.
 */
const ENVELOPE = {
  office_building: '#dbe7f5',
  parking: '#dbe7f5',
  residence: '#f9e6d8',
  apartment: '#f9e6d8',
  retail: '#eae3f1',
}

/** Chat apps show the picture of a shared link at 5 by 4. */
const SHARE = /** @type {const} */ ([500, 400])

/**
 * The towers have the background's colour and show up only because the half transparent circle
 * beneath them lightens it. They stand on the strip that starts at 344, and the white mark lies
 * within that strip.
 */
const invitationCard = (/** @type {(typeof FORMATS)[number]} */ format) =>
  svg(
    ...SHARE,
    rect(0, 0, 500, 400, 0, ENVELOPE[format]),
    `<circle cx="250" cy="214" r="168" fill="#fff" fill-opacity=".5"/>`,
    at(96, 344, 0.9, tower(ENVELOPE[format])),
    at(408, 344, 0.72, tower(ENVELOPE[format])),
    rect(0, 344, 500, 56, 0, MAIN[format]),
    at(250, 232, 1.45, openEnvelope(at(0, 0, 0.62, person(MAIN[format])))),
    at(226, 352, 0.44, mark(WHITE, WHITE)),
  )

/**
 * Later shapes cover earlier ones. The towers end at y 198, the lower edge of the window pane (72
 * + 126), so they seem to stand outside. The chairs come after the table and overlap its ends.
 */
const meetingRoom = svg(
  ...SHARE,
  rect(0, 0, 500, 400, 0, '#eaf0f8'),
  rect(0, 300, 500, 100, 0, '#dbe4f1'),
  rect(60, 60, 210, 150, 10, '#ffffff') + rect(72, 72, 186, 126, 4, '#c6d8f0'),
  at(120, 198, 0.5, tower('#9fb9dc', 76, 3)) +
    at(174, 198, 0.6, tower('#8aa8d3', 76, 5)) +
    at(222, 198, 0.5, tower('#9fb9dc', 76, 4)),
  stroke('M370,0 V70', SOFT.slate, 4) + area('M330,104 a40,36 0 0 1 80,0Z', SOFT.amber),
  rect(120, 262, 280, 16, 8, '#c98f62') +
    rect(150, 278, 12, 74, 4, '#a8744c') +
    rect(358, 278, 12, 74, 4, '#a8744c'),
  rect(206, 210, 90, 52, 6, SOFT.deep) +
    rect(212, 216, 78, 40, 3, SOFT.sky) +
    rect(196, 258, 110, 6, 3, SOFT.slate),
  ...[92, 402].map(
    (x) =>
      rect(x - 26, 232, 52, 62, 16, SOFT.blue) +
      rect(x - 32, 288, 64, 16, 8, '#668acb') +
      rect(x - 4, 302, 8, 42, 3, SOFT.slate) +
      rect(x - 26, 342, 52, 8, 4, SOFT.slate),
  ),
  at(458, 352, 0.9, plant()),
)

/** Looks like a QR code, but can't be read. Shown while there is no code yet. */
const emptyCode = (() => {
  // Takes drawing units, not cell numbers. Three nested squares of 70, 50 and 30 leave rings of
  // 10, exactly one cell wide, so a corner mark covers 7 by 7 cells.
  const finder = (/** @type {number} */ x, /** @type {number} */ y) =>
    rect(x, y, 70, 70, 10, SOFT.steel) +
    rect(x + 10, y + 10, 50, 50, 5, WHITE) +
    rect(x + 20, y + 20, 30, 30, 4, SOFT.steel)
  let cells = ''
  // Walks through 21 by 21 cells row by row; index 22 is x 1, y 1. With 10 units per cell and a
  // margin of 20 on both sides this fills the 250.
  for (let index = 0; index < 441; index++) {
    const [x, y] = [index % 21, Math.floor(index / 21)]
    // Keeps the 7 cells of each corner mark free, plus one empty cell beside it. On the right,
    // cell 13 is the gap and the mark starts at cell 14, which is 20 + 140 = 160.
    const inFinder = (x < 8 && y < 8) || (x > 12 && y < 8) || (x < 8 && y > 12)
    // A fixed formula instead of chance, so each run gives the same picture. Cell 8,0 gives 56 % 5
    // = 1 and is drawn; cell 9,0 gives 63 % 5 = 3 and stays empty.
    if (!inFinder && (x * 7 + y * 13 + x * y * 3) % 5 < 2)
      cells += rect(20 + x * 10, 20 + y * 10, 10, 10, 2, SOFT.cloud)
  }
  return svg(250, 250, finder(20, 20), finder(160, 20), finder(20, 160), cells)
})()

/**
 * The order is the order from left to right. Each entry takes 140 units, so a fifth would need a
 * wider drawing and a wider photo than 840 by 225.
 */
const billTypes = /** @type {const} */ ([
  ['drop', '#2f8fd0'],
  ['lightning', '#e0a11b'],
  ['buildings', '#5b6fb5'],
  ['hammer', '#b3742c'],
])
const billTypeRow = svg(
  560,
  150,
  ...billTypes.map(([name, color], index) => {
    const [pale = '', edge = ''] = layers(name, 'duotone')
    // The disc's 256 units shrink to about 120, which leaves 10 on each side of a slot. The last
    // one starts at 430 and ends near 550 of 560.
    return at(
      index * 140 + 10,
      15,
      0.47,
      fill(disc(128, 128, 126), color, 0.12) +
        fill(zoom(pale, 0.62), color, 0.25) +
        fill(zoom(edge, 0.62), color),
    )
  }),
)

const bubble = (/** @type {number} */ x, /** @type {number} */ y, /** @type {number} */ radius) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="#fff" fill-opacity=".12"/>`

/**
 * The rectangle finds its gradient through the id `leaves`, so both names must agree. The bubbles
 * reach past the edges on purpose of their radius, and the robot stands right of the middle.
 */
const robotHeader = svg(
  750,
  440,
  '<linearGradient id="leaves" x2="1" y2="1"><stop stop-color="#2e8f77"/><stop offset="1" stop-color="#6dbb8b"/></linearGradient>',
  rect(0, 0, 750, 440, 0, 'url(#leaves)'),
  bubble(80, 420, 190) + bubble(690, 60, 150) + bubble(420, -40, 120),
  at(600, 410, 1.2, robot()),
)

/**
 * The triangle reaches further right of the centre than left, about 42 against 18, which puts its
 * centre of gravity near 150.
 */
const play = svg(
  300,
  300,
  rect(0, 0, 300, 300, 18, '#3b4256'),
  `<circle cx="150" cy="150" r="62" fill="#fff" fill-opacity=".16" stroke="#fff" stroke-width="6"/>`,
  area('M132,118 a6,6 0 0 1 9,-5 l48,31 a7,7 0 0 1 0,12 l-48,31 a6,6 0 0 1 -9,-5Z', WHITE),
)

/**
 * The solid star must come first: the lighter layer lies on it at the same place and would
 * otherwise be hidden. Moving by 72 centres the 256 units on x 200, like the bar below.
 */
const starReward = svg(
  400,
  300,
  stroke('M70,70 v28 M56,84 h28 M340,60 v20 M330,70 h20', '#f3c77c', 6) +
    dot(326, 210, 8, '#f6d9a8') +
    dot(86, 218, 6, '#f6d9a8'),
  `<g transform="translate(72 22)">${fill(glyph('star', 'fill'), '#f2b544')}</g>`,
  `<g transform="translate(72 22)">${fill(layers('star', 'duotone')[0] ?? '', '#ffd98c')}</g>`,
  lines(168, 268, [64], '#eceff5', 0, 8),
)

const shareLogo = (() => {
  const { width, drawing } = logo()
  // Leaves 60 units free on the left and right. The drawing counts as 100 high, so `200 - 50 *
  // scale` centres it: a width of 760 gives scale 0.5 and a top edge at 175.
  const scale = 380 / width
  return svg(
    ...SHARE,
    rect(0, 0, 500, 400, 0, WHITE),
    `<g transform="translate(60 ${200 - 50 * scale}) scale(${scale})">${drawing}</g>`,
  )
})()
/**
 * Derives the height from a picture that is 100 high and 4 units wider than the logo. A logo width
 * of 496 gives 500, hence 600 by 120.
 */
const wordmark = (/** @type {ReturnType<typeof logo>} */ of) =>
  photo(logoPicture(of), 600, Math.round((600 * 100) / Math.ceil(of.width + 4)))

/** @type {Record<string, Photo>} */
const features = {
  'account/message-empty.png': illustration(scenes.noMessages),
  'account/wx-share-logo.jpg': photo(shareLogo, ...SHARE),
  'account/bg.jpg': photo(
    skyline('common', 'office_building', 'afternoon').replace(/viewBox="[^"]+"/, 'viewBox="0 230 750 480"'),
    750,
    480,
  ),
  'home/submitted.png': illustration(scenes.submitted),
  'home/velmora_logo.png': wordmark(logo('#b4bac6', '#b4bac6')),
  'identity/empty.png': illustration(scenes.nothingFound),
  'access/QR_code.png': photo(emptyCode, 500),
  'payment/bill-to-pay.png': photo(state('wallet', WAITING), 144),
  'payment/bill-paid.png': photo(state('check', DONE), 144),
  'payment/bill-pending.png': photo(state('clock', '#8d97ab'), 144),
  'payment/bill-cancel.png': photo(state('x', FAILED), 144),
  'payment/payment_records.png': photo(flat(glyph('receipt'), GREY), 96),
  'payment/property-bill-types.png': photo(billTypeRow, 840, 225),
  'result/success.png': illustration(scenes.success),
  'result/paying.png': illustration(illustrations['pay-loading'] ?? ''),
  'repair/video-play.png': photo(play, 300),
  'parking/userCardLeftNumber.png': photo(idCardSides['parking/userCardLeftNumber'], 540, 342),
  'parking/userCardRightNumber.png': photo(idCardSides['parking/userCardRightNumber'], 540, 342),
  'parking/userLicensePhoto.png': photo(idCardSides['parking/userLicensePhoto'], 240),
  'space/space-share-default.png': photo(meetingRoom, ...SHARE),
  'points/points-commit.png': photo(starReward, 400, 300),
  'points/velmora.png': wordmark(logo()),
  'robot/background.jpg': photo(robotHeader, 750, 440),
}
// These loops must run before `photos` is built, because it copies the entries that `features` has
// at that moment.
for (const format of FORMATS)
  features[`access/share/${format}/wx-share.png`] = photo(invitationCard(format), ...SHARE)
for (const [name, picture] of Object.entries(illustrations))
  features[`illustrations/${name}.png`] = illustration(picture)
for (const [time, picture] of Object.entries(overlays))
  features[`home/overlays/${time}.png`] = photo(picture, WIDTH, HEIGHT)

const times = /** @type {const} */ (['morning', 'afternoon', 'night'])
/**
 * Folder name on the left, the name that `skyline` knows on the right.
 */
const families = /** @type {const} */ ({
  common: 'common',
  'muta-talne': 'harbour',
  dlwa: 'garden',
  mbtr: 'flagship',
})
// Four folders, three formats and three times give 36 pictures. Retail and parking get none here.
for (const [folder, family] of Object.entries(families))
  for (const format of /** @type {const} */ (['office_building', 'residence', 'apartment']))
    for (const time of times)
      features[`home/backgrounds/${folder}/${format}/${time}.jpg`] = photo(
        skyline(family, format, time),
        WIDTH,
        HEIGHT,
      )
// The flagship project also has a set for no special format.
for (const time of times)
  features[`home/backgrounds/mbtr/${time}.jpg`] = photo(
    skyline('flagship', 'office_building', time),
    WIDTH,
    HEIGHT,
  )

/**
 * Pale and 81 pixels square; the plus sign below is darker and larger, so it doesn't use this.
 */
const tabIcon = (/** @type {string} */ name) => photo(flat(glyph(name), PALE), 81)

/** @type {Record<string, Photo>} by the path under src */
export const photos = {
  ...Object.fromEntries(Object.entries(features).map(([path, picture]) => [`static/img/${path}`, picture])),
  ...Object.fromEntries(
    Object.entries(pointsPhotos).map(([name, picture]) => [`pages/points/static/${name}.png`, picture]),
  ),
  'static/icons/home.png': tabIcon('house'),
  'static/icons/code.png': tabIcon('qr-code'),
  'static/icons/my-center.png': tabIcon('user'),
  'static/icons/plus.png': photo(flat(glyph('plus'), GREY), 96),
}
