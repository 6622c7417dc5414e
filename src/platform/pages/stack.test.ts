import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { here } from './browserHistory'
import type { Page } from './page'
import {
  dropField,
  followLink,
  isOpeningSlowly,
  navigateBack,
  openLayer,
  pagesSettled,
  pageStack,
  pushPage,
  relaunch,
  replacePage,
  returnTo,
  showTab,
  startPages,
} from './stack'

const repair = vi.fn()
let endCheck: (answer: typeof repair) => void

beforeAll(() =>
  startPages({
    pages: ['home', 'slow', 'lost', 'quick', 'tab'].map((path) => ({ path, title: '', tab: path === 'tab' })),
    entry: '/home',
    async load({ path }) {
      if (path === 'slow') return new Promise<never>(() => {})
      if (path === 'lost') throw new Error('Not found')
      return {}
    },
    broken: {},
    onNotFound: () => {},
    onLoadFailed: () => new Promise((resolve) => (endCheck = resolve)),
  }),
)

beforeEach(async () => {
  await relaunch('/quick?id=7')
  // The browser is still going back through the last test's history.
  await pagesSettled()
})

test('a result replaces all pages that led to it', async () => {
  await pushPage('/home?form')
  await pushPage('/quick?proof')
  await replacePage('/home?result', undefined, 2)
  expect(pageStack().map(({ address }) => address)).toEqual(['/quick?id=7', '/home?result'])
  await vi.waitFor(() => expect(here()).toMatchObject({ address: '/home?result', position: 1 }))
})

describe.each([
  [
    'in a browser',
    () => {
      history.pushState(null, '', '#/home?result')
      dispatchEvent(new PopStateEvent('popstate'))
    },
  ],
  ['by a link on a phone', () => followLink('/home?result')],
])('an address that is opened again %s', (_, open) => {
  test('replaces its page instead of opening it twice', async () => {
    await pushPage('/home?result')
    const [below, before] = pageStack()
    await vi.waitFor(() => expect(here().page).toBe(before?.id))
    open()
    await vi.waitFor(() => expect(pageStack()[1]).not.toBe(before))
    expect(pageStack()).toEqual([below, expect.objectContaining({ address: '/home?result', position: 1 })])
    await vi.waitFor(() => expect(here()).toMatchObject({ page: pageStack()[1]?.id, position: 1 }))
  })

  test('keeps a form that the user has begun', async () => {
    await pushPage('/home?result')
    const form = pageStack()[1]!
    form.setUse(() => true)
    await vi.waitFor(() => expect(here().page).toBe(form.id))
    open()
    await pagesSettled()
    expect(pageStack()[1]).toBe(form)
    await vi.waitFor(() => expect(here()).toMatchObject({ page: form.id, position: 1 }))
  })
})

test("a form that is replaced at the moment of a link doesn't open again on the way back", async () => {
  await pushPage('/home?form')
  void replacePage('/home?result')
  history.pushState(null, '', '#/quick?link')
  dispatchEvent(new PopStateEvent('popstate'))
  await vi.waitFor(() => expect(pageStack()).toHaveLength(3))
  await pagesSettled()
  const result = pageStack()[1]
  history.back()
  await vi.waitFor(() => expect(pageStack()).toHaveLength(2))
  expect(pageStack()[1]).toBe(result)
  expect(result?.address).toBe('/home?result')
})

test("the last of two taps wins, and a covered page can't open anything", async () => {
  const asked = pageStack().at(-1)
  const slow = pushPage('/slow', asked)
  const quick = pushPage('/quick?second', asked)
  expect(await Promise.all([slow, quick])).toEqual([false, true])
  const { length } = pageStack()
  expect(await Promise.all([pushPage('/home?late', asked), showTab('/home', asked)])).toEqual([false, false])
  expect(pageStack()).toHaveLength(length)
  expect(pageStack().at(-1)?.address).toBe('/quick?second')
})

test('the user can return past a result whose "back" closes two pages', async () => {
  const list = pageStack()[0]!
  for (const path of ['/home?old', '/home?form', '/home?result']) await pushPage(path)
  const closeLayer = openLayer({
    page: pageStack().at(-1),
    close() {
      closeLayer()
      void navigateBack(2)
    },
  })
  await returnTo(list)
  await pagesSettled()
  expect(pageStack()).toEqual([list])
})

test('"back" answers a question of the whole app, not a sheet that has opened below it since', async () => {
  const closed: string[] = []
  const removals = [
    openLayer({ close: () => closed.push('question') }),
    openLayer({ page: pageStack()[0], close: () => closed.push('sheet') }),
  ]
  await navigateBack()
  for (const remove of removals) remove()
  expect(closed).toEqual(['question'])
})

test('a field that a link passes once is removed from the address, also while another page covers the page', async () => {
  await showTab('/tab?site=1&from=a')
  const page = pageStack()[0]!
  await pushPage('/quick')
  dropField(page, 'site')
  expect(page).toMatchObject({ address: '/tab?from=a', query: { from: 'a' } })
  dropField(page, 'from')
  await navigateBack()
  // The address that a reload would open.
  await vi.waitFor(() => expect(here()).toMatchObject({ page: page.id, address: '/tab' }))
})

test.each<[string, (from?: Page) => unknown, string]>([
  ['another page', (from) => pushPage('/home', from), '/home'],
  ['a tab', (from) => showTab('/tab', from), '/tab'],
  ['a page in place of this one', (from) => replacePage('/home', from), '/home'],
  ['the page below', (from) => navigateBack(1, from), '/quick?id=7'],
])('while the app checks why a page failed to load, the user can go to %s', async (_, move, address) => {
  await pushPage('/quick?from')
  const from = pageStack().at(-1)
  void replacePage('/lost', from)
  await vi.waitFor(() => expect(isOpeningSlowly.value).toBe(true))
  const end = endCheck
  await move(from)
  expect(pageStack().at(-1)?.address).toBe(address)
  end(repair)
  await pagesSettled()
  expect(repair).not.toHaveBeenCalled()
})

test('a tab page opens again for each link with fields, and only for those', async () => {
  const tabAfter = async (move: () => unknown) => {
    await move()
    // Links wait for running navigations, too.
    await showTab('/tab')
    return pageStack()[0]
  }
  const first = await tabAfter(() => showTab('/tab?site=1'))
  expect(await tabAfter(() => pushPage('/quick'))).toBe(first)
  const second = await tabAfter(() => followLink('/tab?site=1'))
  expect(second).not.toBe(first)
  expect(second?.query).toEqual({ site: '1' })
})

test('a form keeps its input on the way back from a site in a frame, although Safari returns the wrong state', async () => {
  await pushPage('/home?name=林 "50%"|<%E6%9E%97')
  const form = pageStack().at(-1)!
  await pushPage('/quick?site')
  await vi.waitFor(() => expect(here().address).toBe('/quick?site'))
  history.replaceState(here(), '', `#${form.address}`)
  dispatchEvent(new PopStateEvent('popstate'))
  await pagesSettled()
  expect(pageStack().at(-1)).toBe(form)
  expect(here()).toMatchObject({ page: form.id, position: form.position })
})

test("closing a page with a site removes the site's history entries, and keeps those of the pages below", async () => {
  await pushPage('/quick?site')
  await vi.waitFor(() => expect(here().address).toBe('/quick?site'))
  const below = { page: pageStack()[0]!.id, address: '/quick?id=7', position: 0 }
  // The user has followed two links on the site and gone back once.
  vi.spyOn(history, 'length', 'get').mockReturnValue(history.length + 2)
  const go = vi.spyOn(history, 'go').mockImplementation(() => {
    if (go.mock.calls.length < 2) return
    queueMicrotask(() => {
      history.replaceState(below, '', `#${below.address}`)
      dispatchEvent(new PopStateEvent('popstate'))
    })
  })
  await navigateBack()
  await pagesSettled()
  expect(go.mock.calls).toEqual([[-1], [-1]])
})
