import DOMPurify from 'dompurify'

const TAGS = `
a abbr address article aside audio b bdi bdo big blockquote br caption center cite code col colgroup dd del details
dfn div dl dt em figcaption figure font footer h1 h2 h3 h4 h5 h6 header hr i img ins kbd li main mark nav ol p pre q
rp rt ruby s samp section small source span strike strong sub summary sup table tbody td tfoot th thead time tr u ul
var video
`

const ATTRIBUTES = `
align alt bgcolor border cellpadding cellspacing color colspan controls datetime face height href loop muted open
poster reversed rowspan size span src start style title type valign width
`

DOMPurify.addHook('afterSanitizeAttributes', (element) => {
  if (element.localName !== 'img') return
  // Set before `src`, so that pictures further down are only loaded when the user scrolls to them.
  element.setAttribute('loading', 'lazy')
  // Without `alt`, screen readers read the address.
  if (!element.hasAttribute('alt')) element.setAttribute('alt', '')
})

const words = (text: string) => text.trim().split(/\s+/)

/** Removes everything but pictures, texts, tables and links: no scripts, frames or form fields remain. */
export function cleanHtml(html: string): string {
  return DOMPurify.sanitize(html, {
    ALLOWED_TAGS: words(TAGS),
    ALLOWED_ATTR: words(ATTRIBUTES),
    ALLOW_ARIA_ATTR: false,
    ALLOW_DATA_ATTR: false,
    ALLOWED_URI_REGEXP: /^(?:(?:https?|mailto|tel):|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i,
  })
}
