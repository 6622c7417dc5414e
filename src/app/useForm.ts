import { computed, nextTick, reactive, shallowRef, watch, type Reactive } from 'vue'
import { complaintOf, showToast } from '@/platform/messages'

/** What must be true of a form, and what the user reads at the field when it isn't. */
export type Rule<Fields> = [
  field: keyof Fields & string,
  isGood: (fields: Fields) => unknown,
  complaint: () => string,
]

type Complaints<Fields> = Partial<Record<keyof Fields & string, string>>

export interface Form<Fields extends object> {
  readonly fields: Reactive<Fields>
  /** At most one: that of the first broken rule. */
  readonly complaints: Complaints<Fields>
  /** No rule is broken. For buttons that look pale until then; a tap on them still says what is missing. */
  readonly isComplete: boolean
  /** Points out the first complaint, if there is any: about the whole form, or only about the fields named. */
  check(...only: (keyof Fields & string)[]): boolean
  /** For a button that needs this field before anything else: the cursor goes there when something is wrong with it. */
  checkFirst(field: keyof Fields & string): boolean
}

/** The values of a form and the rules they are held to, in the order in which the user meets the fields. */
export function useForm<Fields extends object>(values: Fields, rules: readonly Rule<Fields>[]): Form<Fields> {
  const fields = reactive(values)
  const broken = shallowRef<Rule<Fields>>()
  // What the user corrects isn't complained of any more.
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
      if (!isGood) void nextTick(enterWrongField)
      return isGood
    },
  }
}

function enterWrongField(): void {
  document.querySelector<HTMLElement>('.page-frame:not([inert]) [aria-invalid=true]')?.focus()
}

/** How much of the screen's upper and lower edge the bars of a page may cover, in pixels. */
const BARS = 100

/** What stands at its field is enough, once it is in sight: a toast could cover the field. */
async function pointOut(complaint: string): Promise<void> {
  await nextTick()
  const atField = complaintOf(complaint)
  if (!atField) return showToast({ title: complaint })
  const { top, bottom } = atField.getBoundingClientRect()
  if (top < BARS || bottom > innerHeight - BARS) atField.scrollIntoView({ block: 'center' })
}
