import { expect, test } from 'vitest'
import { loadingText } from '@/platform/messages'
import { whileLoading } from './whileLoading'

test('the loading mask stays for the latest request', async () => {
  const answers: (() => void)[] = []
  const answer = () => new Promise<void>((resolve) => answers.push(resolve))
  const waits = [whileLoading(answer(), 'first'), whileLoading(answer(), 'second')]
  answers[0]!()
  await waits[0]
  expect(loadingText.value).toBe('second')
  answers[1]!()
  await waits[1]
  expect(loadingText.value).toBeUndefined()
})
