import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { usePullDown } from './pullDown'

test('a page is pulled down from its very top, but not inside a list that scrolls itself', async () => {
  const page = document.createElement('div')
  const list = page.appendChild(document.createElement('ul'))
  const refresh = vi.fn(async () => {})
  const { pulled, touch } = usePullDown(ref(page), refresh)

  async function pull(end: () => unknown = touch.touchend): Promise<void> {
    const at = (clientY: number) => ({ target: list, touches: [{ clientY }] }) as unknown as TouchEvent
    touch.touchstart(at(100))
    touch.touchmove(at(400))
    await end()
  }

  // A phone call or a system gesture interrupts the touch.
  await pull(touch.touchcancel)
  expect(refresh).not.toHaveBeenCalled()
  expect(pulled.value).toBe(0)

  await pull()
  expect(refresh).toHaveBeenCalledTimes(1)

  for (const scrolled of [list, page]) {
    scrolled.scrollTop = 50
    await pull()
    expect(refresh).toHaveBeenCalledTimes(1)
    scrolled.scrollTop = 0
  }
})
