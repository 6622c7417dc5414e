const TAG = /<[^>]+>/g

/** Returns the plain text of HTML. Show it only as text: it may contain "<" again, and isn't safe as HTML. */
export function stripHtmlTags(text: string): string {
  // Lets the browser decode entities, such as &ldquo;. Without tags, nothing in the field can load or run.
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
