import { expect, test, vi } from 'vitest'
import { here } from './browserHistory'
import type { PageOptions } from './page'
import { followLink, pageStack, pushPage, replacePage, showTab, startPages } from './stack'

test('the app opens where the user has gone while its first page was loading', async () => {
  history.replaceState(null, '', '#/slow')
  const load = vi.fn(({ path }: PageOptions) =>
    path === 'slow' ? new Promise<never>(() => {}) : Promise.resolve({}),
  )
  const opened = startPages({
    pages: ['home', 'slow', 'quick', 'tab'].map((path) => ({ path, title: '', tab: path === 'tab' })),
    entry: '/home',
    load,
    broken: {},
    onNotFound: () => {},
    onLoadFailed: () => {},
  })
  await vi.waitFor(() => expect(load).toHaveBeenCalledWith(expect.objectContaining({ path: 'slow' })))
  history.pushState(null, '', '#/quick?id=7')
  dispatchEvent(new PopStateEvent('popstate'))
  expect(await opened).toBe(true)
  expect(pageStack().map(({ address }) => address)).toEqual(['/quick?id=7'])
  expect(load).not.toHaveBeenCalledWith(expect.objectContaining({ path: 'home' }))
})

test('a result takes the place of all pages that led to it', async () => {
  const { position } = here()
  await pushPage('/home?form')
  await pushPage('/quick?proof')
  await replacePage('/home?result', undefined, 2)
  expect(pageStack().map(({ address }) => address)).toEqual(['/quick?id=7', '/home?result'])
  await vi.waitFor(() => expect(here()).toMatchObject({ address: '/home?result', position: position + 1 }))
})

test('an address that is opened again shows its page anew, not twice', async () => {
  const [below, before] = pageStack()
  const { position } = here()
  history.pushState(null, '', '#/home?result')
  dispatchEvent(new PopStateEvent('popstate'))
  await vi.waitFor(() => expect(pageStack()[1]).not.toBe(before))
  expect(pageStack()).toEqual([below, expect.objectContaining({ address: '/home?result', position })])
  await vi.waitFor(() => expect(here()).toMatchObject({ page: pageStack()[1]?.id, position }))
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
