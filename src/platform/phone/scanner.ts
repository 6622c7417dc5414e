import type {
  CapacitorBarcodeScannerOptions,
  CapacitorBarcodeScannerPlugin,
} from '@capacitor/barcode-scanner'
import { registerPlugin } from '@capacitor/core'
import type { ScannedCode } from '../scanner'
import { needCamera } from './permissions'

// Registered here, because importing the package would include a second scanner for browsers.
const BarcodeScanner = registerPlugin<CapacitorBarcodeScannerPlugin>('CapacitorBarcodeScanner')

const OPTIONS: CapacitorBarcodeScannerOptions = {
  // Only QR codes: receipts also contain bar codes.
  hint: 0,
  scanInstructions: ' ',
  scanButton: false,
  scanText: ' ',
  // The camera on the back, however the phone is held.
  cameraDirection: 1,
  scanOrientation: 3,
}

/** The phone's scanner can only use the camera. */
export async function scanCode(): Promise<ScannedCode> {
  await needCamera('scanCode')
  const { ScanResult } = await BarcodeScanner.scanBarcode(OPTIONS).catch((failure: Error) => {
    throw new Error(`scanCode:fail ${/cancel/i.test(failure.message) ? 'cancel' : failure.message}`)
  })
  return { text: ScanResult, scanType: 'QR_CODE' }
}
