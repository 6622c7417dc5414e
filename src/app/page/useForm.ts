import { computed, nextTick, reactive, shallowRef, watch, type Reactive } from 'vue'
import { complaintOf, showToast } from '@/platform/messages'

/** A rule for a field, and the complaint that is shown if it is broken. */
export type Rule<Fields> = [
  field: keyof Fields & string,
  isGood: (fields: Fields) => unknown,
  complaint: () => string,
]

type Complaints<Fields> = Partial<Record<keyof Fields & string, string>>

export interface Form<Fields extends object> {
  readonly fields: Reactive<Fields>
  /** Contains at most one complaint: that of the first broken rule. */
  readonly complaints: Complaints<Fields>
  /** True if all rules are met. Buttons look pale until then, but can be tapped: the form then shows what is missing. */
  readonly isComplete: boolean
  /** Shows the first complaint about the whole form, or about the given fields. Returns true if there is none. */
  check(...only: (keyof Fields & string)[]): boolean
  /** For a button that needs this field first, such as "send code". If the field is wrong, moves the cursor there. */
  checkFirst(field: keyof Fields & string): boolean
}

/** The fields of a form with their rules, in the order in which the user sees the fields. */
export function useForm<Fields extends object>(values: Fields, rules: readonly Rule<Fields>[]): Form<Fields> {
  const fields = reactive(values)
  const broken = shallowRef<Rule<Fields>>()
  // Removes the complaint as soon as the user changes something.
  watch(fields, () => (broken.value = undefined), { flush: 'sync' })
  const complaints = computed(() => {
    const [field, , complaint] = broken.value ?? []
    return (field && complaint ? { [field]: complaint() } : {}) as Complaints<Fields>
  })

  function check(...only: (keyof Fields & string)[]): boolean {
    const isAsked = (field: keyof Fields & string) => only.length === 0 || only.includes(field)
    broken.value = rules.find(([field, isGood]) => isAsked(field) && !isGood(fields as Fields))
    if (!broken.value) return true
    const [, , complaint] = broken.value
    void pointOut(complaint())
    return false
  }

  return {
    fields,
    get complaints() {
      return complaints.value
    },
    get isComplete() {
      return rules.every(([, isGood]) => isGood(fields as Fields))
    },
    check,
    checkFirst(field) {
      const isGood = check(field)
      if (!isGood) void nextTick(() => enterFieldOf(complaints.value[field]!))
      return isGood
    },
  }
}

/** The page may also have a complaint of another form. */
function enterFieldOf(complaint: string): void {
  const id = complaintOf(complaint)?.id
  if (id) document.querySelector<HTMLElement>(`[aria-describedby="${id}"]`)?.focus()
}

/** In pixels: how much of the page its bars may cover at the top and at the bottom. */
const BARS = 100

/** If the complaint is visible at its field, there is no message: it could cover the field. */
async function pointOut(complaint: string): Promise<void> {
  await nextTick()
  const atField = complaintOf(complaint)
  if (!atField) return showToast({ title: complaint })
  const { top, bottom } = atField.getBoundingClientRect()
  if (top < BARS || bottom > innerHeight - BARS) atField.scrollIntoView({ block: 'center' })
}
