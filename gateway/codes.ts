import { randomInt, randomUUID } from 'node:crypto'
import type { Context } from 'hono'
import { refuse } from './reply'

export interface SentCode {
  /** A phone number or an e-mail address. */
  to: string
  code: string
}

/** Codes that were sent and not used yet, for the control page. */
export const sentCodes: SentCode[] = []

/** Codes that were used, or replaced by a newer one. */
const pastCodes: SentCode[] = []

const isAmong = (codes: readonly SentCode[], to: string, code: string) =>
  codes.some((sent) => sent.to === to && sent.code === code)

/** Letters and digits that don't look like others. */
const randomCharacters = (length: number) =>
  Array.from({ length }, () => 'ABCDEFHKMNPRTWXY34789'.charAt(randomInt(21)))

/** Codes sent by SMS are digits, those sent by e-mail are like "A7K9W3". */
export function sendCode(to: string): string {
  withdraw(to)
  const code = to.includes('@') ? randomCharacters(6).join('') : String(randomInt(10_000)).padStart(4, '0')
  sentCodes.unshift({ to, code })
  return code
}

/** A code works once. */
export function redeemCode(to: string, code: string): boolean {
  const isRight = isAmong(sentCodes, to, code)
  if (isRight) withdraw(to)
  return isRight
}

export function hasExpired(to: string, code: string): boolean {
  return isAmong(pastCodes, to, code)
}

export function refuseCode(context: Context) {
  return refuse(context, '404021', { zh: '验证码错误或已失效', en: 'This code is wrong or has expired' })
}

function withdraw(to: string): void {
  const earlier = sentCodes.findIndex((sent) => sent.to === to)
  if (earlier >= 0) pastCodes.push(...sentCodes.splice(earlier, 1))
}

const captchas = new Map<string, string>()

/** Makes a captcha with four characters. */
export function newCaptcha(): { key: string; image: string } {
  const letters = randomCharacters(4)
  const key = randomUUID()
  captchas.set(key, letters.join(''))
  const glyphs = letters.map((letter, index) => {
    const [x, y] = [14 + index * 26, 30 + randomInt(8)]
    return `<text x="${x}" y="${y}" transform="rotate(${randomInt(40) - 20} ${x} ${y})">${letter}</text>`
  })
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 44" font-family="monospace" font-size="28" font-weight="bold" fill="#5f6bac"><path fill="#ecf1ff" d="M0 0h120v44H0z"/>${glyphs.join('')}<path stroke="#5f6bac" fill="none" d="M4 ${randomInt(44)}Q60 ${randomInt(44)} 116 ${randomInt(44)}"/></svg>`
  return { key, image: `data:image/svg+xml,${encodeURIComponent(picture)}` }
}

export function solveCaptcha(key: string, answer: string): boolean {
  const isRight = captchas.get(key) === answer.toUpperCase()
  // After a right answer the captcha stays valid, for the next SMS code.
  if (!isRight) captchas.delete(key)
  return isRight
}
