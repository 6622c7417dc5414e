import { shallowRef } from 'vue'
import { isTextRecord } from './shapes'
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
  /** Any text is an answer, too: typed in, or that of a code on a picture. */
  takesText: boolean
  /** Opens what the other app would open. */
  link?: string
  answer(answer: string): void
}

export const deviceQuestion = shallowRef<DeviceQuestion>()

const hasPanel = import.meta.env.MODE !== 'prod'

export function presetAnswer(capability: string): string | undefined {
  return hasPanel ? storage.read(ANSWERS_KEY, isTextRecord)?.[capability] : undefined
}

/** Resolves with one of `answers`, or with nothing where the capability doesn't exist. */
export async function askDevice<Answer extends string>(
  capability: string,
  detail: unknown,
  answers: readonly Answer[],
  link?: string,
): Promise<Answer | undefined> {
  const given = await ask({ capability, detail, answers, takesText: false, link })
  return answers.find((answer) => answer === given)
}

/** As `askDevice`, but the answer may also be a text of the user's own. */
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
