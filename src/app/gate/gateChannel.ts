import { environment } from '@/environment'
import { closeSocket, openSocket } from '@/platform/socket'
import { isPlainRecord, type PlainRecord } from '@/utils/records'

/** The answer of a gate to a code. */
export interface ScanResult {
  isAccepted: boolean
  /** The gate's message for the holder of an accepted code. */
  tip: string
}

/** Listens to the gates' answers to a code. Ends with the next code, or when the page stops listening. */
export function listenToGates(code: string, onScan: (result: ScanResult) => void): void {
  listen(`result?qrcode=${code}`, (message) => {
    const isAccepted = message.isValid === true
    onScan({ isAccepted, tip: isAccepted ? String(message.tipMsg ?? '') : '' })
  })
}

/** Listens for a company's decision on a visitor without an invitation. */
export function awaitDecision(visitId: string, onDecision: () => void): void {
  listen(`temp-visitor?visitId=${visitId}`, onDecision)
}

function listen(channel: string, onMessage: (message: PlainRecord) => void): void {
  leaveGates()
  openSocket(environment.websocketVerifyQrcode + channel, {
    message(text) {
      const message = parsed(text)
      if (isPlainRecord(message)) onMessage(message)
    },
    // The address isn't logged, because it contains the code that opens gates.
    close: (number, reason) => console.info('Gate channel closed', number, reason),
  })
}

export function leaveGates(): void {
  closeSocket(1000, '离开页面')
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}
