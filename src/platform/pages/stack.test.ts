import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { here } from './browserHistory'
import {
  dropField,
  followLink,
  navigateBack,
  pagesSettled,
  pageStack,
  pushPage,
  relaunch,
  replacePage,
  showTab,
  startPages,
} from './stack'

beforeAll(() =>
  startPages({
    pages: ['home', 'slow', 'quick', 'tab'].map((path) => ({ path, title: '', tab: path === 'tab' })),
    entry: '/home',
    load: async ({ path }) => (path === 'slow' ? new Promise<never>(() => {}) : {}),
    broken: {},
    onNotFound: () => {},
    onLoadFailed: () => {},
  }),
)

beforeEach(() => relaunch('/quick?id=7'))

test('a result takes the place of all pages that led to it', async () => {
  await pushPage('/home?form')
  await pushPage('/quick?proof')
  await replacePage('/home?result', undefined, 2)
  expect(pageStack().map(({ address }) => address)).toEqual(['/quick?id=7', '/home?result'])
  await vi.waitFor(() => expect(here()).toMatchObject({ address: '/home?result', position: 1 }))
})

test.each([
  [
    'in a browser',
    () => {
      history.pushState(null, '', '#/home?result')
      dispatchEvent(new PopStateEvent('popstate'))
    },
  ],
  ['by a link on a phone', () => followLink('/home?result')],
])('an address that is opened again %s shows its page anew, not twice', async (_, open) => {
  await pushPage('/home?result')
  const [below, before] = pageStack()
  await vi.waitFor(() => expect(here().page).toBe(before?.id))
  open()
  await vi.waitFor(() => expect(pageStack()[1]).not.toBe(before))
  expect(pageStack()).toEqual([below, expect.objectContaining({ address: '/home?result', position: 1 })])
  await vi.waitFor(() => expect(here()).toMatchObject({ page: pageStack()[1]?.id, position: 1 }))
})

test('a link to the form that shows takes nothing from it', async () => {
  await pushPage('/home?form')
  const form = pageStack().at(-1)
  dispatchEvent(new Event('input'))
  followLink('/home?form')
  await pagesSettled()
  expect(pageStack().at(-1)).toBe(form)
})

test('of two taps the last one wins, and what a covered page asks for does not open', async () => {
  const asked = pageStack().at(-1)
  const slow = pushPage('/slow', asked)
  const quick = pushPage('/quick?second', asked)
  expect(await Promise.all([slow, quick])).toEqual([false, true])
  const { length } = pageStack()
  expect(await Promise.all([pushPage('/home?late', asked), showTab('/home', asked)])).toEqual([false, false])
  expect(pageStack()).toHaveLength(length)
  expect(pageStack().at(-1)?.address).toBe('/quick?second')
})

test('what a link asked of a page once is gone from its address, also when another page covers it', async () => {
  await showTab('/tab?site=1&from=a')
  const page = pageStack()[0]!
  await pushPage('/quick')
  dropField(page, 'site')
  expect(page).toMatchObject({ address: '/tab?from=a', query: { from: 'a' } })
  dropField(page, 'from')
  await navigateBack()
  // Where a reload begins.
  await vi.waitFor(() => expect(here()).toMatchObject({ page: page.id, address: '/tab' }))
})

test('a tab opens anew for each link that has something to tell it, and only then', async () => {
  const tabAfter = async (move: () => unknown) => {
    await move()
    // What a link opens comes in its turn, too.
    await showTab('/tab')
    return pageStack()[0]
  }
  const first = await tabAfter(() => showTab('/tab?site=1'))
  expect(await tabAfter(() => pushPage('/quick'))).toBe(first)
  const second = await tabAfter(() => followLink('/tab?site=1'))
  expect(second).not.toBe(first)
  expect(second?.query).toEqual({ site: '1' })
})
