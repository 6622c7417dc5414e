import { ref } from 'vue'
import { failureText, isSessionOver, setErrorHandler, takeFailureText } from '@/apis/config/failures'
import { showToast } from '@/platform/messages'
import { onPageHide, onPageShow, onPageUnload, usePage } from '@/platform/pages'

const RETRY_PAUSE = 5_000

export interface Attempt {
  /** Nothing newer was begun meanwhile; otherwise what has come late is dropped. */
  isLatest(): boolean
  /** The user already knows that it failed before. */
  isQuiet: boolean
}

type Work = (attempt: Attempt) => Promise<void>

/**
 * Runs what the page asks the gateway for. Only the latest counts. What failed is tried again every few seconds, as
 * long as `isNeeded` says so and the page is in front, without covering it or repeating the message.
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

  // While the page is in front it tells of failures itself, each once.
  onPageShow(() => setErrorHandler(false))
  for (const onLeave of [onPageHide, onPageUnload]) {
    onLeave(() => {
      setErrorHandler(true)
      stopRetrying()
    })
  }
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
      // Another page has nothing to do with it, and the next show begins anew.
      if (!isLatest() || !page.isShown) return void takeFailureText(failure)
      // Who has just left the sign-in page knows.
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
