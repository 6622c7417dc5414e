import { onScopeDispose } from 'vue'
import { usePage } from '@/platform/pages'

/** A service that takes longer to answer says as little as one that is silent. */
export const PATIENCE = 3000

/** How often the service is asked about a payment whose app doesn't answer, before the user is. */
export const QUESTIONS = 4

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
