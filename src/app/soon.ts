/** The longest wait, in milliseconds, for a service that a page can do without. */
export const PATIENCE = 3000

/**
 * Waits up to `PATIENCE` for a response that the page can do without, and ignores failures. `take` receives the
 * response, also when it comes later.
 */
export async function soon<Answer>(
  answer: Promise<Answer>,
  take: (answer: Answer) => void = () => {},
): Promise<void> {
  const taken = answer.then(take, () => undefined)
  await Promise.race([taken, new Promise((resolve) => setTimeout(resolve, PATIENCE))])
}
