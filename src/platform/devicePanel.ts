import { shallowRef } from 'vue'
import { isTextRecord } from './shapes'
import { storage } from './storage'

/**
 * Replaces what a browser lacks, except in release builds: a panel shows what was asked of the phone and offers the
 * possible answers. Tests store the answer beforehand, under the capability's name.
 */
export const ANSWERS_KEY = 'DEVICE_ANSWERS'

export interface DeviceQuestion {
  capability: string
  /** What was asked, as a text or as the record that was passed. */
  detail: unknown
  answers: readonly string[]
  /** The answer may also be free text: typed in, or read from a picture of a code. */
  takesText: boolean
  /** An address that opens what the other app would open. */
  link?: string
  answer(answer: string): void
}

export const deviceQuestion = shallowRef<DeviceQuestion>()

const hasPanel = import.meta.env.MODE !== 'prod'

export function presetAnswer(capability: string): string | undefined {
  return hasPanel ? storage.read(ANSWERS_KEY, isTextRecord)?.[capability] : undefined
}

/** Resolves with one of `answers`, or with undefined if there is no panel. */
export async function askDevice<Answer extends string>(
  capability: string,
  detail: unknown,
  answers: readonly Answer[],
  link?: string,
): Promise<Answer | undefined> {
  const given = await ask({ capability, detail, answers, takesText: false, link })
  return answers.find((answer) => answer === given)
}

/** Like `askDevice`, but the answer may also be free text. */
export function askDeviceForText(
  capability: string,
  detail: unknown,
  answers: readonly string[],
): Promise<string | undefined> {
  return ask({ capability, detail, answers, takesText: true })
}

async function ask(question: Omit<DeviceQuestion, 'answer'>): Promise<string | undefined> {
  if (!hasPanel) return undefined
  const preset = presetAnswer(question.capability)
  if (preset !== undefined && (question.takesText || question.answers.includes(preset))) return preset
  return new Promise((resolve) => {
    deviceQuestion.value = {
      ...question,
      answer(given) {
        deviceQuestion.value = undefined
        resolve(given)
      },
    }
  })
}
