import { randomUUID } from 'node:crypto'
import { setTimeout } from 'node:timers/promises'
import type { WebSocket } from 'ws'
import type { PassCode } from '../../src/apis/accessControl'
import { codePicture } from '../codePicture'

/** In milliseconds: how long a code opens gates. */
export const PASS_LIFETIME = 300_000

export interface IssuedCode {
  value: string
  holder: string
  expiresAt: number
  /** Called when a gate reads the code. Entries can be counted here. */
  isLetIn(): boolean
}

interface Terms {
  lifetime?: number
  isLetIn?: IssuedCode['isLetIn']
}

const KEPT = 20

/** The newest first, so that the operator can hold one to a gate. */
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

/** Simulates a gate that reads a code and notifies the phone that shows it. An expired code is always refused. */
export async function holdToGate(value: string, isAccepted: boolean, tipMsg: string): Promise<boolean> {
  const code = issuedCodes.find((known) => known.value === value)
  if (!code) return false
  const channel = `result?qrcode=${value}`
  // A phone that has just shown its code may not be connected yet.
  for (let tries = 0; tries < 20 && !isConnected(channel); tries += 1) await setTimeout(100)
  notify(channel, { isValid: isAccepted && !isOver(code) && code.isLetIn(), tipMsg })
  return true
}

/** The connected phones, with the end of the address that they have opened. */
const phones = new Map<WebSocket, string>()

export function listenToGate(channel: string, phone: WebSocket): void {
  phones.set(phone, channel)
  phone.on('close', () => phones.delete(phone))
  // A broken connection is also closed.
  phone.on('error', () => {})
}

const isConnected = (channel: string) => [...phones.values()].some((own) => own.startsWith(channel))

/** Sends a message to all phones whose channel starts like this. */
export function notify(channel: string, message: object): void {
  for (const [phone, own] of phones) if (own.startsWith(channel)) phone.send(JSON.stringify(message))
}
