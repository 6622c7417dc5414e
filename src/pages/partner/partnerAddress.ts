/** Values stand in the address in this order, each encoded once. */
export type PartnerFields = Record<string, unknown>

/** Whether an address lies at the partner who lives at `home`. Only he gets to know the user, and only he has a say. */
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
 * The address of a partner's page, given by its path or as a whole, with what the partner is told. Somebody else's
 * page is opened as it is.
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

/** Records go as JSON text. What has no value keeps its name. */
function textOf(value: unknown): string {
  return typeof value === 'object' && value !== null ? JSON.stringify(value) : String(value ?? '')
}
