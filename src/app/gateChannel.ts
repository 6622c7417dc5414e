import { environment } from '@/environment'
import { closeSocket, openSocket } from '@/platform/socket'
import { isPlainRecord, type PlainRecord } from '@/utils/records'

/** What became of a code that was held to a gate. */
export interface ScanResult {
  isAccepted: boolean
  /** The gate's own words for the holder of an accepted code. */
  tip: string
}

/** Hears from the gates about one code, until the next one or until the page leaves them. */
export function listenToGates(code: string, onScan: (result: ScanResult) => void): void {
  listen(`result?qrcode=${code}`, (message) => {
    const isAccepted = message.isValid === true
    onScan({ isAccepted, tip: isAccepted ? String(message.tipMsg ?? '') : '' })
  })
}

/** Hears when a company has decided on a walk-in. */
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
    // The address stays out of the log: the code in it opens gates.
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
