import names from '@/static/font/kiticons.json'

const FIRST_CODE_POINT = 0xe601

/** The font holds its glyphs in the order of their names. */
const characters = new Map(names.map((name, index) => [name, String.fromCodePoint(FIRST_CODE_POINT + index)]))

/** The character that draws a glyph. A name that is no glyph is drawn as it is. */
export function glyph(name: string): string {
  return characters.get(name) ?? name
}
