import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { showToast, toastText } from './messages'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('what follows a toast by itself leaves the time to read it, and a tap is answered at once', () => {
  showToast({ title: 'Install the app' })
  vi.advanceTimersByTime(10)
  showToast({ title: 'Not paid' })
  expect(toastText.value).toBe('Install the app')
  vi.advanceTimersByTime(1990)
  expect(toastText.value).toBe('Not paid')
  dispatchEvent(new Event('click'))
  showToast({ title: 'Your name is missing' })
  expect(toastText.value).toBe('Your name is missing')
  showToast({ title: 'Nor is your phone number known' })
  dispatchEvent(new Event('click'))
  expect(toastText.value).toBe('Nor is your phone number known')
  vi.advanceTimersByTime(2000)
  expect(toastText.value).toBe('')
})
