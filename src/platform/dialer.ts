import { askDevice } from './devicePanel'

/** Opens the dialer with a number; the user makes the call. Rejects with the platform's own words when he doesn't. */
export async function dial(phoneNumber: string): Promise<void> {
  const answer = await askDevice('dialer', phoneNumber, ['dialled', 'makePhoneCall:fail cancel'])
  // Browsers hand such addresses on to the phone.
  if (answer === undefined) location.href = `tel:${phoneNumber.replace(/[^\d+*#,;]/g, '')}`
  else if (answer !== 'dialled') throw new Error(answer)
}
