/** Agreements are HTML with plain line breaks, and with pictures of any size. */
export function toHtml(text = ''): string {
  if (!text.trim()) return ''
  const [first = '', ...rest] = text
    .replace(/<img/gi, '<img style="max-width: 100%;"')
    .replaceAll('<figure', '<span')
    .split('\n')
  return first + rest.map((line) => `<p>${line}</p>`).join('')
}
