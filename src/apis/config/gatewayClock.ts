import type { HttpReply } from '@/platform/http'

/** Milliseconds by which the gateway's clock is ahead of the phone's, which may be minutes off. */
let ahead = 0

/** Where the platform lets the app read it, every answer tells the time. */
export function followClock({ header }: HttpReply): void {
  const time = Date.parse(header.date ?? '')
  if (time) ahead = time - Date.now()
}

export const gatewayTime = () => Date.now() + ahead
