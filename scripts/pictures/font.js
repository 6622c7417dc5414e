// @ts-check
/** Makes the icon font of the component kit from the shapes in `glyphs.js`. */
import { createRequire } from 'node:module'
import { deflateSync } from 'node:zlib'
import svgpath from 'svgpath'
import { glyphs } from './glyphs.js'

/** @type {(font: string, options: { ts: number, version: string }) => { buffer: Uint8Array }} */
const svg2ttf = createRequire(import.meta.url)('svg2ttf')

const FIRST = 0xe601
const EM = 1024
/** How far an icon reaches below the base line. Centres icons on the capital letters beside them. */
const DESCENT = 128
/** Makes up for the margin that the icon set leaves around its icons. */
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
  return toWoff(Buffer.from(svg2ttf(font, { ts: 0, version: '1.0' }).buffer))
}

const HEADER = 44
const ROW = 20

/**
 * Converts the font into WOFF, where each table is compressed. That halves its size.
 *
 * @param {Buffer} font
 */
function toWoff(font) {
  const count = font.readUInt16BE(4)
  const head = Buffer.alloc(HEADER + count * ROW)
  /** @type {Buffer[]} */
  const tables = []
  let end = head.length
  for (let index = 0; index < count; index += 1) {
    const source = 12 + index * 16
    const start = font.readUInt32BE(source + 8)
    const table = font.subarray(start, start + font.readUInt32BE(source + 12))
    const zipped = deflateSync(table, { level: 9 })
    const content = zipped.length < table.length ? zipped : table
    const row = HEADER + index * ROW
    font.copy(head, row, source, source + 4)
    head.writeUInt32BE(end, row + 4)
    head.writeUInt32BE(content.length, row + 8)
    head.writeUInt32BE(table.length, row + 12)
    font.copy(head, row + 16, source + 4, source + 8)
    // Each table must begin at a multiple of four bytes.
    tables.push(content, Buffer.alloc(-content.length & 3))
    end += (content.length + 3) & ~3
  }
  head.write('wOFF')
  font.copy(head, 4, 0, 4)
  head.writeUInt32BE(end, 8)
  head.writeUInt16BE(count, 12)
  head.writeUInt32BE(font.length, 16)
  return Buffer.concat([head, ...tables])
}
