const ADDRESS = /(?:\b[a-z]+:\/\/[^\s"'<>()/]+)?\/[^\s"'<>()]*/gi
const NUMBER_PLATE = /\p{Script=Han}[A-Z][A-Z0-9]{5,6}/gu
const LONG_ID = /[\w-]{10,}/g
const SCRIPT = /\.(js|ts|vue)(:\d+)*$/

/**
 * Removes personal data from a text for reports: addresses are reduced to their path, and ids, session ids, phone
 * numbers and plates are replaced by "*".
 */
export function masked(text: string): string {
  return text
    .replace(ADDRESS, maskedPath)
    .replace(NUMBER_PLATE, '*')
    .replace(LONG_ID, (word) => (/\d/.test(word) ? '*' : word))
}

function maskedPath(address: string): string {
  const [path = ''] = address.replace(/^[a-z]+:\/\/[^/]+/i, '').split(/[?#]/)
  return path.split('/').map(maskedStep).join('/')
}

/** Versions of services and names of the app's own scripts contain digits, but are no ids. */
function maskedStep(step: string): string {
  return /^[a-z._-]*$/i.test(step) || /^v\d$/.test(step) || SCRIPT.test(step) ? step : '*'
}
