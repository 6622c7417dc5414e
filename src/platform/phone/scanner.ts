import type {
  CapacitorBarcodeScannerOptions,
  CapacitorBarcodeScannerPlugin,
} from '@capacitor/barcode-scanner'
import { registerPlugin } from '@capacitor/core'
import type { ScannedCode } from '../scanner'
import { needCamera } from './permissions'

// The package itself would bring a second scanner along, which is for browsers.
const BarcodeScanner = registerPlugin<CapacitorBarcodeScannerPlugin>('CapacitorBarcodeScanner')

const OPTIONS: CapacitorBarcodeScannerOptions = {
  // QR codes. It passes over the bar codes that stand beside them on receipts.
  hint: 0,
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
  const { ScanResult } = await BarcodeScanner.scanBarcode(OPTIONS).catch((failure: Error) => {
    throw new Error(`scanCode:fail ${/cancel/i.test(failure.message) ? 'cancel' : failure.message}`)
  })
  return { text: ScanResult, scanType: 'QR_CODE' }
}
