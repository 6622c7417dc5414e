/** Returns true if the user has agreed to the privacy policy. May ask them first. */
type Question = () => Promise<boolean>

let question: Question = () => Promise.resolve(false)

export function setConsentQuestion(ask: Question): void {
  question = ask
}

/** Third-party libraries read data from the phone, so none of them starts without this consent. */
export const hasConsent: Question = () => question()
