import type { CallFailure } from '@/apis/config/failures'
import { stage } from '@/environment'
import { ERROR_REPORTS } from '@/environment/settings'
import { Reporter } from '@/platform/reports'

const reporter = new Reporter(() => ERROR_REPORTS)

/** For errors that nothing caught. Never throws. Of a failed call only the words are told, not what it carried. */
export function reportError(error: unknown): void {
  const { message, errMsg, code, stack } = (error ?? {}) as Partial<Error> & CallFailure
  reporter.add({ message: message ?? errMsg ?? String(error), code, stack, stage })
  if (import.meta.env.DEV) console.error(error)
}
