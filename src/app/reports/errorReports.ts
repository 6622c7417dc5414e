import { Abandoned, type CallFailure } from '@/apis/config/failures'
import { environment, stage } from '@/environment'
import { masked } from '@/platform/masking'
import { Reporter } from '@/platform/reports'

const reporter = new Reporter(() => environment.errorReports)

/**
 * Reports errors that nothing has caught. Never throws. For a failed request, only the message is reported, not its
 * data. Returns false if it isn't an error.
 */
export function reportError(error: unknown): boolean {
  if (error instanceof Abandoned) return false
  const { message, errMsg, code, stack } = (error ?? {}) as Partial<Error> & CallFailure
  const words = masked(message ?? errMsg ?? String(error))
  reporter.add({ message: words, code, stack: stack && masked(stack), stage })
  if (import.meta.env.DEV) console.error(error)
  return true
}
