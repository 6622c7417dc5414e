import { afterEach, expect, test, vi } from 'vitest'
import { readFile } from './files'
import { getVideoInfo } from './videos'

vi.mock('./files')

afterEach(() => vi.useRealTimers())

test('a video is rejected if the browser never reports anything about it', async () => {
  vi.useFakeTimers()
  vi.mocked(readFile).mockResolvedValue(new File([], 'silent.mov'))
  const refusal = expect(getVideoInfo('blob:/silent.mov')).rejects.toThrow('getVideoInfo:fail')
  await vi.advanceTimersByTimeAsync(10_000)
  await refusal
})
