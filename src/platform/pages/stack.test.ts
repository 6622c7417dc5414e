import { expect, test, vi } from 'vitest'
import { here } from './browserHistory'
import { pageStack, pushPage, replacePage, startPages } from './stack'

test('the app opens where the user has gone while its first page was loading', async () => {
  history.replaceState(null, '', '#/slow')
  const load = vi.fn((path: string) => (path === 'slow' ? new Promise<never>(() => {}) : Promise.resolve({})))
  const opened = startPages({
    pages: ['home', 'slow', 'quick'].map((path) => ({ path, title: '' })),
    entry: '/home',
    load,
    onNotFound: () => {},
    onLoadFailed: () => {},
  })
  await vi.waitFor(() => expect(load).toHaveBeenCalledWith('slow'))
  history.pushState(null, '', '#/quick?id=7')
  dispatchEvent(new PopStateEvent('popstate'))
  expect(await opened).toBe(true)
  expect(pageStack().map(({ address }) => address)).toEqual(['/quick?id=7'])
  expect(load).not.toHaveBeenCalledWith('home')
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
