// @ts-check
/** The icon font of the component kit. */
import { createRequire } from 'node:module'
import svgpath from 'svgpath'
import { glyphs } from './glyphs.js'

/** @type {(font: string, options: { ts: number, version: string }) => { buffer: Uint8Array }} */
const svg2ttf = createRequire(import.meta.url)('svg2ttf')

const FIRST = 0xe601
const EM = 1024
/** How far the em square reaches below the base line: centred on capitals of the surrounding text. */
const DESCENT = 128
/** The set leaves air around its icons that single glyphs don't need. */
const ZOOM = 1.1

/** @param {string} shape */
const outline = (shape) =>
  svgpath(shape)
    .unarc()
    .translate(-128, -128)
    .scale((ZOOM * EM) / 256, (-ZOOM * EM) / 256)
    .translate(EM / 2, EM / 2 - DESCENT)
    .round(0)
    .toString()

export function makeFont() {
  const rows = glyphs.map(
    ([name, shape], index) =>
      `<glyph glyph-name="${name}" unicode="&#${FIRST + index};" horiz-adv-x="${EM}" d="${outline(shape)}"/>`,
  )
  const font = `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="kiticons" horiz-adv-x="${EM}">
<font-face font-family="kiticons" units-per-em="${EM}" ascent="${EM - DESCENT}" descent="${-DESCENT}"/>
<missing-glyph horiz-adv-x="${EM}"/>${rows.join('\n')}</font></defs></svg>`
  return svg2ttf(font, { ts: 0, version: '1.0' }).buffer
}
