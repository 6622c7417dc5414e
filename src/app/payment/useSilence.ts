import { onScopeDispose } from 'vue'
import { takeFailureText } from '@/apis/config/failures'
import { usePage } from '@/platform/pages'
import { useTimers } from '@/utils/useTimers'

/** In milliseconds. A slower service counts as one that doesn't respond. */
const PATIENCE = 3000

/** How often the service is asked about a payment whose app doesn't answer, before the user is asked. */
const REQUESTS = 4

/** In milliseconds: the payment app's answer may arrive this long after the user has returned. */
const MOMENT = 1500

/** In milliseconds: after this time, a payment app that hasn't opened won't answer any more. */
const LONGEST = 20_000

/**
 * Payment apps don't answer if the user leaves them with the phone's app switcher. The returned function resolves when
 * the user has been back in the app for a moment.
 */
export function useSilence(): () => Promise<void> {
  const page = usePage()
  const ends = new Set<() => void>()
  onScopeDispose(() => ends.forEach((end) => end()))

  return () =>
    new Promise((resolve) => {
      let timer = setTimeout(finish, LONGEST)
      const stops = [
        page.on('hide', () => clearTimeout(timer)),
        page.on('show', () => {
          clearTimeout(timer)
          timer = setTimeout(finish, MOMENT)
        }),
      ]
      const end = () => {
        clearTimeout(timer)
        for (const stop of stops) stop()
        ends.delete(end)
      }
      ends.add(end)
      function finish(): void {
        end()
        resolve()
      }
    })
}

/** Asks the service about the result of a payment. Failures of these requests don't count as a failed payment. */
export function useAskingService(ask: () => Promise<unknown>, isDecided: () => boolean) {
  const after = useTimers()
  const pause = () => new Promise<void>((resolve) => after(PATIENCE, resolve))

  const askOnce = () => Promise.race([ask().catch(takeFailureText), pause()])

  /** Asks several times, until the service has decided. */
  async function askUntilDecided(): Promise<void> {
    for (let request = 0; request < REQUESTS && !isDecided(); request += 1) {
      if (request > 0) await pause()
      await askOnce()
    }
  }

  return { askOnce, askUntilDecided }
}
