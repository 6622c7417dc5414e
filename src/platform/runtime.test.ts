import { expect, test, vi } from 'vitest'
import { openOutside } from './runtime'

test.each([
  ['https://map.example/', true, ['open']],
  // Safari opens no window if the page has waited since the tap.
  ['https://map.example/', false, ['open', 'assign']],
  ['javascript:alert(1)', true, []],
])('%s (a new window is possible: %s) opens with the steps %j', (address, hasWindow, steps) => {
  const taken: string[] = []
  vi.stubGlobal('open', () => (taken.push('open'), hasWindow ? {} : null))
  vi.spyOn(location, 'assign').mockImplementation(() => void taken.push('assign'))
  expect(openOutside(address)).toBe(steps.length > 0)
  expect(taken).toEqual(steps)
  vi.unstubAllGlobals()
})
