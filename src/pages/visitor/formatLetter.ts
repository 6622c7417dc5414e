import { RoleFormat } from '@/environment/formats'

const LETTERS: Partial<Record<string, RoleFormat>> = {
  O: RoleFormat.OFFICE,
  A: RoleFormat.APARTMENT,
  R: RoleFormat.RESIDENCE,
}

/** Links to a pass name the format of its site by a letter; other formats have none. */
export function formatLetter(format: RoleFormat | undefined): string {
  return Object.keys(LETTERS).find((letter) => LETTERS[letter] === format) ?? ''
}

/** A link may also name it in full. Any other letter stands for an office. */
export function formatIn({ f, format }: { f?: string; format?: string }): RoleFormat | undefined {
  if (format) {
    return format === 'MARKET_OFFICE' ? RoleFormat.OFFICE : RoleFormat[format as keyof typeof RoleFormat]
  }
  return f ? (LETTERS[f.toUpperCase()] ?? RoleFormat.OFFICE) : undefined
}
