/** Answers whether the user has agreed to the privacy policy, for which it may ask him first. */
type Question = () => Promise<boolean>

let question: Question = () => Promise.resolve(false)

export function setConsentQuestion(ask: Question): void {
  question = ask
}

/** Libraries of other makers look at the phone: none starts without it. */
export const hasConsent: Question = () => question()
