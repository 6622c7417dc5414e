const TAG = /<[^>]+>/g

const ENTITIES: Record<string, string> = { nbsp: ' ', lt: '<', gt: '>', quot: '"', apos: "'", amp: '&' }

/** The plain text of HTML. What it gives is shown as text, never as HTML again. */
export function stripHtmlTags(text: string): string {
  return text
    .replace(TAG, '')
    .replace(/&(nbsp|lt|gt|quot|apos|amp);/gi, (_, name: string) => ENTITIES[name.toLowerCase()]!)
}

export function stripHtmlTagsWithReplacer(
  text: string,
  replacement: string | ((tag: string) => string),
): string {
  return text.replace(TAG, (tag) => (typeof replacement === 'string' ? replacement : replacement(tag)))
}
