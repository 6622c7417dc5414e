import encodeQR from 'qr'

interface PrintedCode {
  title: string
  text: string
}

/** Printed QR codes of the sample world, to be scanned with the app. Each service adds its own. */
export const printedCodes: PrintedCode[] = []

export const qrPicture = (text: string) =>
  `data:image/svg+xml,${encodeURIComponent(encodeQR(text, 'svg', { border: 2 }))}`
