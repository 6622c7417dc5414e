import { beforeEach, expect, test, vi } from 'vitest'
import { isNumber, isText, listOf, recordOf } from './shapes'
import type { storage } from './storage'

type Storage = typeof storage & { write(key: string, value: unknown): boolean }

const isVisit = recordOf({ site: isText, floors: listOf(isNumber) })

/** Loads the module as a start of the app does. Here it accepts any key. */
async function start(): Promise<Storage> {
  vi.resetModules()
  return (await import('./storage')).storage
}

/** Limits what the browser's storage can hold from now on. */
function fill(size: number): void {
  const { setItem } = localStorage
  const put = (key: string, text: string) => {
    const others = Object.keys(localStorage).filter((known) => known !== key)
    const taken = others.reduce((sum, known) => sum + localStorage.getItem(known)!.length, 0)
    if (taken + text.length > size) throw new DOMException('', 'QuotaExceededError')
    setItem.call(localStorage, key, text)
  }
  const full = new Proxy(localStorage, {
    get(target, name) {
      const value: unknown = name === 'setItem' ? put : Reflect.get(target, name)
      return typeof value === 'function' ? value.bind(target) : value
    },
  })
  vi.stubGlobal('localStorage', full)
}

beforeEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
  localStorage.clear()
})

test.each([
  ['{"site":"1001","floors":[3,7]}', { site: '1001', floors: [3, 7] }],
  ['{"site":"1001","floors":["3"]}', undefined],
  ['{"site":"1001"}', undefined],
  ['"1001"', undefined],
  ['null', undefined],
  ['{"site":', undefined],
])('a stored %s is read as %s', async (text, expected) => {
  localStorage.setItem('visit', text)
  expect((await start()).read('visit', isVisit)).toEqual(expected)
})

test('when the phone is full, cached responses are deleted first; then new values are kept until the app ends', async () => {
  const storage = await start()
  storage.setExpendable('cache_')
  storage.write('cache_1', 'x'.repeat(90))
  storage.write('site', '1001')
  fill(100)

  expect(storage.write('draft', 'y'.repeat(80))).toBe(true)
  expect(storage.keys().toSorted()).toEqual(['draft', 'site'])
  expect(storage.write('site', 'z'.repeat(80))).toBe(false)
  expect(storage.read('site')).toBe('z'.repeat(80))
  expect((await start()).read('site')).toBe('1001')
})

test('if the browser refuses storage, values are kept in memory', async () => {
  vi.spyOn(globalThis, 'localStorage', 'get').mockImplementation(() => {
    throw new DOMException('', 'SecurityError')
  })
  const storage = await start()
  expect(storage.write('site', '1001')).toBe(false)
  expect([storage.read('site'), storage.keys()]).toEqual(['1001', ['site']])
  storage.remove('site')
  expect(storage.read('site')).toBeUndefined()
})
