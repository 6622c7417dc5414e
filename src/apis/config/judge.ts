import type { HttpReply } from '@/platform/http'
import { isPlainRecord } from '@/utils/records'
import type { RequestConfig } from './call'

export type Verdict = { endsSession?: boolean } & (
  | { is: 'success'; body: unknown }
  | { is: 'failure'; isShown: boolean }
  /** The token is no longer good. */
  | { is: 'expired' }
)

/** What a reply of the gateway means. The codes of the session come before everything that a call may waive. */
export function judge({ statusCode, data: body }: HttpReply, config: RequestConfig): Verdict {
  const leaves = config.isLogout || config.isUserCancel
  if (statusCode === 401) return { is: 'expired' }
  if (statusCode < 200 || statusCode > 299) return { is: 'failure', isShown: true }
  if (!body) return { is: 'success', body: { statusCode, data: body }, endsSession: leaves }
  if (typeof body !== 'object') {
    return config.skipCodeCheck ? { is: 'success', body } : { is: 'failure', isShown: true }
  }
  const code = isPlainRecord(body) ? body.code : undefined
  if (code === '010009') return { is: 'failure', isShown: false, endsSession: true }
  if (code === '300000') return { is: 'expired' }
  if (code === '300001') return { is: 'failure', isShown: true, endsSession: true }
  const isGood = code === '000000' || code === undefined || config.skipCodeCheck
  return isGood ? { is: 'success', body, endsSession: leaves } : { is: 'failure', isShown: true }
}
