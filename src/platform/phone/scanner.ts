import type {
  CapacitorBarcodeScannerOptions,
  CapacitorBarcodeScannerPlugin,
} from '@capacitor/barcode-scanner'
import { registerPlugin } from '@capacitor/core'
import type { ScannedCode } from '../scanner'
import { needCamera } from './permissions'

// The package itself would bring a second scanner along, which is for browsers.
const BarcodeScanner = registerPlugin<CapacitorBarcodeScannerPlugin>('CapacitorBarcodeScanner')

/** By the scanner's numbers; the number after the last means any of them. */
const FORMATS = [
  ...['QR_CODE', 'AZTEC', 'CODABAR', 'CODE_39', 'CODE_93', 'CODE_128', 'DATA_MATRIX', 'MAXICODE', 'ITF'],
  ...['EAN_13', 'EAN_8', 'PDF_417', 'RSS_14', 'RSS_EXPANDED', 'UPC_A', 'UPC_E', 'UPC_EAN_EXTENSION'],
]

const OPTIONS: CapacitorBarcodeScannerOptions = {
  hint: FORMATS.length,
  scanInstructions: ' ',
  scanButton: false,
  scanText: ' ',
  // At the phone's back, however the phone is held.
  cameraDirection: 1,
  scanOrientation: 3,
}

/** The phone's scanner reads with the camera only. */
export async function scanCode(): Promise<ScannedCode> {
  await needCamera('scanCode')
  const { ScanResult, format } = await BarcodeScanner.scanBarcode(OPTIONS).catch((failure: Error) => {
    throw new Error(`scanCode:fail ${/cancel/i.test(failure.message) ? 'cancel' : failure.message}`)
  })
  return { text: ScanResult, scanType: FORMATS[format] ?? '' }
}
