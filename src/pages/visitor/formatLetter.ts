import { RoleFormat } from '@/environment/formats'

const LETTERS: Partial<Record<string, RoleFormat>> = {
  O: RoleFormat.OFFICE,
  A: RoleFormat.APARTMENT,
  R: RoleFormat.RESIDENCE,
}

/** Returns the letter for the site's format in links to a pass. Some formats have none. */
export function formatLetter(format: RoleFormat | undefined): string {
  return Object.keys(LETTERS).find((letter) => LETTERS[letter] === format) ?? ''
}

/** Reads the format of a link, which may be a letter or the whole name. Unknown letters mean an office. */
export function formatIn({ f, format }: { f?: string; format?: string }): RoleFormat | undefined {
  if (format) {
    return format === 'MARKET_OFFICE' ? RoleFormat.OFFICE : RoleFormat[format as keyof typeof RoleFormat]
  }
  return f ? (LETTERS[f.toUpperCase()] ?? RoleFormat.OFFICE) : undefined
}
