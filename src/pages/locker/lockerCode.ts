export interface LockerCode {
  lbsId: string
  lockerId: string
}

/**
 * Reads the QR code of a locker: an address whose query contains the site and the locker. Returns undefined for other
 * codes.
 */
export function readLockerCode(text: string): LockerCode | undefined {
  const fields = new URLSearchParams(text.split('?')[1])
  const lbsId = fields.get('lbsId')
  const lockerId = fields.get('lockerId') ?? ''
  return lbsId && /^\d{1,15}$/.test(lockerId) ? { lbsId, lockerId: String(Number(lockerId)) } : undefined
}
