export interface LockerCode {
  lbsId: string
  lockerId: string
}

/** What the QR code on a locker says: an address with the site and the locker in its query. Other codes say nothing. */
export function readLockerCode(text: string): LockerCode | undefined {
  const fields = new URLSearchParams(text.split('?')[1])
  const lbsId = fields.get('lbsId')
  const lockerId = fields.get('lockerId') ?? ''
  return lbsId && /^\d{1,15}$/.test(lockerId) ? { lbsId, lockerId: String(Number(lockerId)) } : undefined
}
