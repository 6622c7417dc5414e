import { askDevice } from './devicePanel'

/** Opens the phone's dialer with a number. Rejects with the platform's message if the user cancels. */
export async function dial(phoneNumber: string): Promise<void> {
  const answer = await askDevice('dialer', phoneNumber, ['dialled', 'makePhoneCall:fail cancel'])
  // Browsers pass `tel:` addresses on to the phone.
  if (answer === undefined) location.href = `tel:${phoneNumber.replace(/[^\d+*#,;]/g, '')}`
  else if (answer !== 'dialled') throw new Error(answer)
}
