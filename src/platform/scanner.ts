import { askDeviceForText } from './devicePanel'

export interface ScannedCode {
  text: string
  /** "QR_CODE" for a QR code, else the name of another type. */
  scanType: string
}

const CANCELLED = 'scanCode:fail cancel'
const BAR_CODE = 'a bar code'

/** Lets the user scan a code with the camera or, unless `onlyFromCamera` is set, choose a picture of one. */
export async function scanCode({ onlyFromCamera = false } = {}): Promise<ScannedCode> {
  const detail = onlyFromCamera ? 'A code, with the camera only' : 'A code, with the camera or from the album'
  const answer = await askDeviceForText('scanner', detail, [BAR_CODE, CANCELLED])
  if (answer === BAR_CODE) return { text: '6901234567892', scanType: 'EAN_13' }
  if (answer === undefined || answer === CANCELLED) throw new Error(answer ?? 'scanCode:fail not supported')
  return { text: answer, scanType: 'QR_CODE' }
}
