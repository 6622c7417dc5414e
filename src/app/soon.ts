import { ignoreFailure } from '@/apis/config/failures'
import { topPage } from '@/platform/pages'

/** The longest wait, in milliseconds, for a service that a page can do without. */
export const PATIENCE = 3000

/**
 * Waits up to `PATIENCE` for a response that the page can do without. `take` receives the response, also when it comes
 * later; `fail` is called when there is none. The request itself reports its failure, but not on another page.
 */
export async function soon<Answer>(
  answer: Promise<Answer>,
  take: (answer: Answer) => void = () => {},
  fail = () => {},
): Promise<void> {
  const page = topPage.value
  const taken = answer.then(take, (failure: unknown) => {
    if (topPage.value !== page) ignoreFailure(failure)
    fail()
  })
  await Promise.race([taken, new Promise((resolve) => setTimeout(resolve, PATIENCE))])
}
