import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { loadingText, shownModals, showLoading, showModal, showToast, toasts } from './messages'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.runAllTimers()
  vi.useRealTimers()
})

const shown = () => toasts.value.map(({ text }) => text)

test('messages that follow each other stay together until each could be read', () => {
  for (const title of ['Cancelled', 'The list is old', 'No network', 'The list is old']) {
    showToast({ title })
    vi.advanceTimersByTime(100)
  }
  showLoading()
  vi.advanceTimersByTime(5000)
  expect(shown()).toEqual(['Cancelled', 'No network', 'The list is old'])
  vi.advanceTimersByTime(1000)
  expect(shown()).toEqual([])
})

test('after a tap or a key press, the next message, loading mask or question replaces the old messages', async () => {
  showToast({ title: 'Your name is missing' })
  dispatchEvent(new Event('click'))
  expect(shown()).toEqual(['Your name is missing'])
  showToast({ title: 'Your phone number is missing' })
  expect(shown()).toEqual(['Your phone number is missing'])
  dispatchEvent(new Event('keydown'))
  showLoading('Sending')
  expect([shown(), loadingText.value]).toEqual([[], 'Sending'])
  showToast({ title: 'The network has changed' })
  expect([shown(), loadingText.value]).toEqual([['The network has changed'], 'Sending'])
  dispatchEvent(new Event('click'))
  const answer = showModal({ content: 'Delete it?' })
  expect(shown()).toEqual([])
  shownModals.value[0]!.answer('cancel')
  expect(await answer).toBe('cancel')
})
