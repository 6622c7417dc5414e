import { t } from '@/lang'
import type { HttpReply } from '@/platform/http'
import { isPlainRecord } from '@/utils/records'
import { answerIn } from './answer'
import type { Call } from './call'
import { refusal, type CallFailure } from './failures'

export type Verdict = { endsSession?: boolean } & (
  | { is: 'success'; answer: unknown }
  | { is: 'failure'; failure: CallFailure; isShown: boolean }
  /** The token is no longer valid. */
  | { is: 'expired'; failure: CallFailure }
)

/** Decides what a gateway response means. Codes about the session are checked first: no request can skip them. */
export function judge(reply: HttpReply, { form, config }: Pick<Call, 'form' | 'config'>): Verdict {
  const { statusCode, data: body } = reply
  const failure = refusal(reply)
  if (statusCode === 401) return { is: 'expired', failure }
  if (statusCode < 200 || statusCode > 299) return { is: 'failure', failure, isShown: true }

  const code = isPlainRecord(body) ? body.code : undefined
  if (code === '010009') return { is: 'failure', failure, isShown: false, endsSession: true }
  if (code === '300000') return { is: 'expired', failure }
  if (code === '300001') return { is: 'failure', failure, isShown: true, endsSession: true }
  const isGood = code === '000000' || code === undefined
  if (!isGood && !(config.skipCodeCheck && form === 'reply')) {
    return { is: 'failure', failure, isShown: !config.skipCodeCheck }
  }

  const answer = answerIn(body, form)
  // The data has the wrong form. The response's own message may say "success", so another text is used.
  if (answer === undefined) {
    return { is: 'failure', failure: { statusCode, message: t('apis.request.error') }, isShown: true }
  }
  return { is: 'success', answer, endsSession: config.isLogout || config.isUserCancel }
}
