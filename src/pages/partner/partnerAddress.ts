/** The values are added to the address in this order, each encoded once. */
export type PartnerFields = Record<string, unknown>

/**
 * Returns true if an address belongs to the partner at `home`. Only the partner receives the user's data and can send
 * requests to the app.
 */
export function isAtHome(address: string, home: string): boolean {
  try {
    const { origin, pathname } = new URL(address)
    const own = new URL(home)
    const folder = own.pathname.replace(/\/$/, '')
    return origin === own.origin && (pathname === folder || pathname.startsWith(`${folder}/`))
  } catch {
    return false
  }
}

/**
 * Returns the address of a partner's page with the fields for the partner. `page` is a path or a whole address. If it
 * belongs to somebody else, it is returned without the fields.
 */
export function partnerAddress(home: string, page: string, fields: PartnerFields): string {
  const address = /^https?:/i.test(page) ? page : home + page
  return isAtHome(address, home) ? withFields(address, fields) : address
}

function withFields(address: string, fields: PartnerFields): string {
  const pairs = Object.entries(fields).map(
    ([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(textOf(value))}`,
  )
  return address + (address.includes('?') ? '&' : '?') + pairs.join('&')
}

/** Records are sent as JSON. Empty values keep their name. */
function textOf(value: unknown): string {
  return typeof value === 'object' && value !== null ? JSON.stringify(value) : String(value ?? '')
}
