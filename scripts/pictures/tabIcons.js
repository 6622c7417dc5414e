// @ts-check
/** The icons of the tab bar: grey, and in the theme's colour for the selected tab. */
import { zephraMark } from './brand.js'
import { FORMATS, GREY, MAIN, PALE } from './palette.js'
import { glyph } from './shapes.js'
import { flat } from './tones.js'

const icon = (/** @type {string} */ shape, /** @type {string} */ color) => flat(shape, color, 1.12)

/** @type {Record<string, string>} */
export const tabIcons = {
  'zephra/logo_black': icon(zephraMark, MAIN.zephra),
  'zephra/logo_gray': icon(zephraMark, PALE),
  'zephra/passcode_black': icon(glyph('qr-code'), MAIN.zephra),
  'zephra/passcode_gray': icon(glyph('qr-code'), GREY),
  'zephra/my_black': icon(glyph('user', 'fill'), MAIN.zephra),
  'zephra/my_gray': icon(glyph('user'), PALE),
}

for (const format of FORMATS) {
  const folder = `nmbtr-model/${format}`
  const color = MAIN[format]
  Object.assign(tabIcons, {
    [`${folder}/home`]: icon(glyph('house'), GREY),
    [`${folder}/home-select`]: icon(glyph('house', 'fill'), color),
    // Never grey: the raised button in the middle always has the theme's colour.
    [`${folder}/code`]: icon(glyph('qr-code'), color),
    [`${folder}/code-select`]: icon(glyph('qr-code', 'bold'), color),
    [`${folder}/my-center`]: icon(glyph('user'), GREY),
    [`${folder}/my-center-select`]: icon(glyph('user', 'fill'), color),
    [`${folder}/list-arrow`]: icon(glyph('caret-right'), color),
  })
}
