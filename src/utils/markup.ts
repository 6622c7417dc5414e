const TAG = /<[^>]+>/g

/** The plain text of HTML. What it gives is shown as text, never as HTML again. */
export function stripHtmlTags(text: string): string {
  // The browser knows all named characters, such as &ldquo; in Chinese titles.
  const field = document.createElement('textarea')
  field.innerHTML = text.replace(TAG, '').replace(/&nbsp;/gi, ' ')
  return field.value
}

export function stripHtmlTagsWithReplacer(
  text: string,
  replacement: string | ((tag: string) => string),
): string {
  return text.replace(TAG, (tag) => (typeof replacement === 'string' ? replacement : replacement(tag)))
}
