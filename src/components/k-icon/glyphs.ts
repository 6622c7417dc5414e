import names from '@/static/font/kiticons.json'

const FIRST_CODE_POINT = 0xe601

/** The font contains the glyphs in the order of their names. */
const characters = new Map(names.map((name, index) => [name, String.fromCodePoint(FIRST_CODE_POINT + index)]))

/** Returns the character of a glyph. A text that isn't the name of a glyph is returned unchanged. */
export function glyph(name: string): string {
  return characters.get(name) ?? name
}
