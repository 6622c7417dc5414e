import type { Rule } from '@/app/page/useForm'
import { MAINLAND, plainNumber } from '@/app/user/phoneNumbers'
import { getLang } from '@/lang'

type Complaint = keyof ReturnType<typeof getLang<'pages.packageApply.applyLaunch'>>
const complaint = (text: Complaint) => () => getLang('pages.packageApply.applyLaunch')[text]

/** Returns the rule for a required field. 0 is a value. */
export function required<Field extends string>(field: Field, text: Complaint): Rule<Record<Field, unknown>> {
  const isGiven = (value: unknown) =>
    value !== undefined && value !== '' && !(Array.isArray(value) && value.length === 0)
  return [field, (fields) => isGiven(fields[field]), complaint(text)]
}

/** A mobile number in mainland China. */
export const MOBILE = /^1[3-9]\d{9}$/
/** Any phone number. */
export const PHONE = /^\d{8,15}$/

/** Removes the separators from a phone number. Other texts are returned unchanged. */
export function phoneOf(text: string): string {
  const number = plainNumber(text, MAINLAND)
  return PHONE.test(number) ? number : text
}

export const validPhone = (pattern: RegExp): Rule<{ contactPhone: string }> => [
  'contactPhone',
  ({ contactPhone }) => pattern.test(phoneOf(contactPhone)),
  complaint('validContactPhoneTip2'),
]
