import { ref } from 'vue'
import { failureText, isSessionOver, setErrorHandler, takeFailureText } from '@/apis/config/failures'
import { showToast } from '@/platform/messages'
import { onPageLeave, onPageShow, onPageUnload, usePage } from '@/platform/pages'

const RETRY_PAUSE = 5_000

export interface Attempt {
  /** Returns false if a newer attempt has started. The response is then ignored. */
  isLatest(): boolean
  /** The user has already been told about the failure. */
  isQuiet: boolean
}

type Work = (attempt: Attempt) => Promise<void>

/**
 * Runs the requests of a page that stays open for long, such as the pass code. Only the latest attempt counts. After a
 * failure, it tries again every few seconds while `isNeeded` returns true and the page is shown, without a loading mask
 * or further messages.
 */
export function useAttempts(isNeeded: (failure: unknown) => boolean) {
  const page = usePage()
  let latest = 0
  let isRunning = false
  const isLoading = ref(false)
  let retry: ReturnType<typeof setTimeout> | undefined

  function stopRetrying(): void {
    clearTimeout(retry)
    retry = undefined
  }

  // While it is shown, the page reports failures itself, each one once.
  onPageShow(() => setErrorHandler(false))
  onPageLeave(() => {
    setErrorHandler(true)
    stopRetrying()
  })
  onPageUnload(() => (latest += 1))

  async function attempt(work: Work, isQuiet = false): Promise<void> {
    const number = (latest += 1)
    const isLatest = () => number === latest
    stopRetrying()
    isRunning = true
    isLoading.value = !isQuiet
    try {
      await work({ isLatest, isQuiet })
    } catch (failure) {
      // Another page is shown, so nothing is reported. The next show starts again.
      if (!isLatest() || !page.isShown) return void takeFailureText(failure)
      // A user who has just left the sign-in page needs no message.
      if (!isQuiet && !isSessionOver(failure)) showToast({ title: failureText(failure) })
      if (isNeeded(failure)) retry = setTimeout(() => void attempt(work, true), RETRY_PAUSE)
    } finally {
      if (isLatest()) {
        isRunning = false
        isLoading.value = false
      }
    }
  }

  return { attempt, isLoading, isIdle: () => !isRunning && retry === undefined }
}
