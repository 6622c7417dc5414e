import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import type { KitToast } from '@/components/kit'
import { pageKey } from '@/platform/pages'
import { Page } from '@/platform/pages/page'
import KToast from './KToast.vue'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

function mountToast() {
  const root = document.createElement('div')
  const app = createApp(KToast).provide(pageKey, new Page('/a', { path: 'a', title: '' }, KToast))
  const toast = app.mount(root) as unknown as KitToast
  const shown = async () => {
    await nextTick()
    return root.querySelector('[role=status]')?.textContent ?? ''
  }
  return { toast, shown }
}

test('a new toast replaces the old one, with its own duration and end', async () => {
  const { toast, shown } = mountToast()
  const ends: string[] = []
  toast.showToast({ title: 'first', complete: () => ends.push('first') })
  vi.advanceTimersByTime(1000)
  toast.showToast({ title: 'second', complete: () => ends.push('second') })
  vi.advanceTimersByTime(1400)
  expect(await shown()).toBe('second')
  expect(ends).toEqual([])
  vi.advanceTimersByTime(100)
  expect(ends).toEqual(['second'])
})

test('a loading toast and one without a duration stay until they are hidden', async () => {
  const { toast, shown } = mountToast()
  for (const show of [
    () => toast.showLoading({ title: 'a' }),
    () => toast.showToast({ title: 'a', duration: 0 }),
  ]) {
    show()
    vi.advanceTimersByTime(60_000)
    expect(await shown()).toBe('a')
    toast.hideLoading()
  }
})

test('without a title nothing is shown', async () => {
  const { toast, shown } = mountToast()
  toast.showLoading({ title: 'a' })
  expect(() => toast.showToast({})).toThrow('title is required')
  expect(await shown()).toBe('')
})
