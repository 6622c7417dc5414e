import { onScopeDispose } from 'vue'
import { takeFailureText } from '@/apis/config/failures'
import { usePage } from '@/platform/pages'
import { useTimers } from '@/utils/useTimers'

/** A service that takes longer to answer says as little as one that is silent. */
const PATIENCE = 3000

/** How often the service is asked about a payment whose app doesn't answer, before the user is. */
const QUESTIONS = 4

/** Who comes back from the payment app is at most so far ahead of its answer. */
const MOMENT = 1500

/** A payment app that doesn't even come to the front has nothing to say any more. */
const LONGEST = 20_000

/**
 * Payment apps don't answer when the user leaves them by the phone's app switcher. What comes back resolves once he has
 * been in the app again for a moment.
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

/** Asks the service how a payment ended. Whatever goes wrong here is no failure of the payment. */
export function useServiceWord(ask: () => Promise<unknown>, isDecided: () => boolean) {
  const after = useTimers()
  const pause = () => new Promise<void>((resolve) => after(PATIENCE, resolve))

  const hear = () => Promise.race([ask().catch(takeFailureText), pause()])

  /** Until it has decided, or has had its time. */
  async function listen(): Promise<void> {
    for (let question = 0; question < QUESTIONS && !isDecided(); question += 1) {
      if (question > 0) await pause()
      await hear()
    }
  }

  return { hear, listen }
}
