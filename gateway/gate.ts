import { randomUUID } from 'node:crypto'
import { setTimeout } from 'node:timers/promises'
import type { WebSocket } from 'ws'
import type { PassCode } from '../src/apis/accessControl'
import { codePicture } from './codePicture'

/** Milliseconds for which a code opens gates. */
export const PASS_LIFETIME = 300_000

export interface IssuedCode {
  value: string
  holder: string
  expiresAt: number
  /** Asked at the gate; whoever counts entries does it here. */
  isLetIn(): boolean
}

interface Terms {
  lifetime?: number
  isLetIn?: IssuedCode['isLetIn']
}

const KEPT = 20

/** Newest first, for the operator to hold to a gate. */
export const issuedCodes: IssuedCode[] = []

export function issueCode(
  holder: string,
  { lifetime = PASS_LIFETIME, isLetIn = () => true }: Terms = {},
): PassCode {
  const code = randomUUID()
  const value = Buffer.from(code).toString('base64')
  issuedCodes.unshift({ value, holder, expiresAt: Date.now() + lifetime, isLetIn })
  issuedCodes.length = Math.min(issuedCodes.length, KEPT)
  return { securedQrCode: codePicture(code), codeBase64: value, websocketConnect: true }
}

export function isOver({ expiresAt }: IssuedCode): boolean {
  return Date.now() >= expiresAt
}

/** A gate reads a code and tells the phone that shows it. One whose time is over is refused in any case. */
export async function holdToGate(value: string, isAccepted: boolean, tipMsg: string): Promise<boolean> {
  const code = issuedCodes.find((known) => known.value === value)
  if (!code) return false
  const channel = `result?qrcode=${value}`
  // A phone that has just shown its code takes a moment until it listens.
  for (let tries = 0; tries < 20 && !isHeard(channel); tries += 1) await setTimeout(100)
  tell(channel, { isValid: isAccepted && !isOver(code) && code.isLetIn(), tipMsg })
  return true
}

/** Phones that listen, with what they listen to: the end of the address that they opened. */
const phones = new Map<WebSocket, string>()

export function listenToGate(channel: string, phone: WebSocket): void {
  phones.set(phone, channel)
  phone.on('close', () => phones.delete(phone))
  // A connection that breaks is closed as well.
  phone.on('error', () => {})
}

const isHeard = (channel: string) => [...phones.values()].some((own) => own.startsWith(channel))

/** Tells the phones whose channel begins so. */
export function tell(channel: string, message: object): void {
  for (const [phone, own] of phones) if (own.startsWith(channel)) phone.send(JSON.stringify(message))
}
