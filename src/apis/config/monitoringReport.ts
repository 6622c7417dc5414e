import { monitoring } from '@/environment/monitoring'
import type { HttpReply } from '@/platform/http'
import { isPlainRecord } from '@/utils/records'
import type { CallFailure } from './failures'

const LONGEST_MESSAGE = 1000

/** Reports the result and the duration of a request to the monitoring service. */
export function armsHandler(
  address: string,
  isSuccess: boolean,
  header: Record<string, string>,
  reply: HttpReply | undefined,
  failure?: CallFailure,
): void {
  if (monitoring.getConfig().disableHook !== false) return
  const beginTime = Number(header['EagleEye-beginTime'])
  const { code, message } = isSuccess ? { code: '200', message: 'request:ok' } : describe(reply, failure)
  monitoring.api(
    address,
    isSuccess,
    Date.now() - beginTime,
    code,
    message.slice(0, LONGEST_MESSAGE),
    beginTime,
    header['EagleEye-TraceID'] ?? '',
    header['EagleEye-SessionID'] ?? '',
  )
}

function describe(reply: HttpReply | undefined, failure: CallFailure | undefined) {
  if (!reply) return { code: 'FAILED', message: JSON.stringify(failure) }
  const { statusCode, data: body } = reply
  if (!isPlainRecord(body)) return { code: String(statusCode), message: JSON.stringify(reply) }
  // Other fields of the body may be personal.
  return { code: String(body.code ?? statusCode), message: JSON.stringify({ ...body, data: undefined }) }
}
