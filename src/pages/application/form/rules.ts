import type { Rule } from '@/app/useForm'
import { getLang } from '@/lang'

type Complaint = keyof ReturnType<typeof getLang<'pages.packageApply.applyLaunch'>>
const complaint = (text: Complaint) => () => getLang('pages.packageApply.applyLaunch')[text]

/** The rule of a field that may not stay empty. 0 is a value. */
export function given<Field extends string>(field: Field, text: Complaint): Rule<Record<Field, unknown>> {
  const isGiven = (value: unknown) =>
    value !== undefined && value !== '' && !(Array.isArray(value) && value.length === 0)
  return [field, (fields) => isGiven(fields[field]), complaint(text)]
}

/** A mainland mobile number. */
export const MOBILE = /^1[3-9]\d{9}$/

export function matching<Field extends string>(
  field: Field,
  pattern: RegExp,
  text: Complaint,
): Rule<Record<Field, string>> {
  return [field, (fields) => pattern.test(fields[field]), complaint(text)]
}
