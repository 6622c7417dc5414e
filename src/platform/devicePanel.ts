import { shallowRef } from 'vue'
import { storage } from './storage'

/**
 * In every build but the release, a panel stands in for what a browser lacks: it shows what was asked of the
 * phone and offers the possible answers. A test sets the answer beforehand, under the capability's name.
 */
export const ANSWERS_KEY = 'DEVICE_ANSWERS'

export interface DeviceQuestion {
  capability: string
  /** What was asked, in words or as the record that was handed over. */
  detail: unknown
  answers: readonly string[]
  answer(answer: string): void
}

export const deviceQuestion = shallowRef<DeviceQuestion>()

const hasPanel = import.meta.env.MODE !== 'prod'

export function presetAnswer(capability: string): string | undefined {
  return hasPanel ? storage.read<Record<string, string>>(ANSWERS_KEY)?.[capability] : undefined
}

/** Resolves with one of `answers`, or with nothing where the capability doesn't exist. */
export async function askDevice<Answer extends string>(
  capability: string,
  detail: unknown,
  answers: readonly Answer[],
): Promise<Answer | undefined> {
  if (!hasPanel) return undefined
  const preset = answers.find((answer) => answer === presetAnswer(capability))
  if (preset) return preset
  return new Promise((resolve) => {
    deviceQuestion.value = {
      capability,
      detail,
      answers,
      answer(given) {
        deviceQuestion.value = undefined
        resolve(answers.find((answer) => answer === given))
      },
    }
  })
}
