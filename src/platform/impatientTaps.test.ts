import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nextTick, shallowRef, type ShallowRef } from 'vue'
import './impatientTaps'
import { openOverlay } from './overlays'
import { topPage } from './pages'

vi.mock('./pages', () => ({ openLayer: () => () => {}, topPage: shallowRef() }))

document.body.innerHTML = '<button id="send"></button><div id="sheet"></div>'
const part = (id: string) => document.getElementById(id)!

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** Returns true if the tap reached the element. */
function tap(id: string, clientY: number, pointerType = 'touch'): boolean {
  const element = part(id)
  element.onclick = vi.fn()
  element.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true, pointerType }))
  element.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1, clientX: 300, clientY }))
  return vi.mocked(element.onclick).mock.calls.length > 0
}

test('a second tap on the same spot counts only when the user can have seen what is there now', async () => {
  let close = () => {}
  const changes = {
    'a sheet': () => (close = openOverlay(part('sheet'), { close() {} })),
    'what the sheet had covered': () => close(),
    'a page': () => ((topPage as ShallowRef).value = {}),
  }
  for (const [name, change] of Object.entries(changes)) {
    tap('send', 780)
    change()
    await vi.advanceTimersByTimeAsync(450)
    expect(tap('sheet', 775), name).toBe(false)
    await vi.advanceTimersByTimeAsync(100)
    expect(tap('sheet', 775), name).toBe(true)
    // Keys and steppers are tapped quickly.
    expect(tap('sheet', 775), name).toBe(true)
  }
})

test('taps on another spot and mouse clicks count immediately', async () => {
  tap('send', 700)
  const close = openOverlay(part('sheet'), { close() {} })
  await nextTick()
  expect(tap('sheet', 700)).toBe(false)
  expect(tap('sheet', 700, 'mouse')).toBe(true)
  expect(tap('sheet', 600)).toBe(true)
  close()
})
