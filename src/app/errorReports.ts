import { stage } from '@/environment'
import { ERROR_REPORTS } from '@/environment/settings'
import { Reporter } from '@/platform/reports'

const reporter = new Reporter(() => ERROR_REPORTS)

/** For errors that nothing caught. Never throws. */
export function reportError(error: unknown): void {
  const { message, stack } = error instanceof Error ? error : { message: String(error), stack: undefined }
  reporter.add({ message, stack, stage })
  if (import.meta.env.DEV) console.error(error)
}
