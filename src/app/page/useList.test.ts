import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { EventBus } from '@/platform/events'
import { useList, type ListPage } from './useList'

beforeEach(() => setActivePinia(createPinia()))

const inPage = <Result>(setup: () => Result) => effectScope().run(setup)!

/** Five rows, two per page. */
const rows = ['a', 'b', 'c', 'd', 'e']
const pageOf = (page: number): ListPage<string> => ({
  content: rows.slice(page * 2, page * 2 + 2),
  last: page === 2,
})

test('pages are loaded up to the last one, and a failed one is requested again', async () => {
  const ask = vi.fn(async (page: number) => pageOf(page))
  const list = inPage(() => useList(ask))
  await list.refresh()
  await Promise.all([list.more(), list.more()])
  expect(list.items).toEqual(['a', 'b', 'c', 'd'])

  ask.mockRejectedValueOnce({ message: 'busy' })
  await list.more()
  expect(list).toMatchObject({ status: 'failed', failureText: 'busy', items: ['a', 'b', 'c', 'd'] })
  await list.more()
  expect(ask).toHaveBeenCalledTimes(3)
  await list.retry()
  expect(list).toMatchObject({ items: rows, isComplete: true, status: 'ready' })
  await list.more()
  expect(ask.mock.calls.flat()).toEqual([0, 1, 2, 2])
})

test('what the user changes while rows are loading also applies to these', async () => {
  const list = inPage(() => useList(async (page) => pageOf(page)))
  await list.refresh()
  const more = list.more()
  list.change((row) => row.toUpperCase())
  await more
  expect(list.items).toEqual(['A', 'B', 'C', 'D'])
  const renewed = list.refresh()
  list.change((row) => row + '!')
  await renewed
  expect(list.items).toEqual(['a!', 'b!', 'c!', 'd!'])
})

test('returning to the page loads all rows again, and a failure removes nothing', async () => {
  let mark = ''
  const ask = vi.fn(async (page: number) => {
    const { content, last } = pageOf(page)
    return { content: content.map((row) => row + mark), last }
  })
  const list = inPage(() => useList(ask))
  await list.refresh()
  await list.more()
  mark = '!'
  await list.refresh()
  expect(list.items).toEqual(['a!', 'b!', 'c!', 'd!'])
  ask.mockRejectedValueOnce(new Error())
  await list.refresh()
  expect(list).toMatchObject({ status: 'ready', items: ['a!', 'b!', 'c!', 'd!'] })
})

test('pages load at the same time, but are processed in their order, and each row appears once', async () => {
  const waiting = new Map<number, (rows: string[], last?: boolean) => void>()
  const refused = new Map<number, () => void>()
  const told: string[] = []
  const ask = (page: number) =>
    new Promise<ListPage<string>>((answer, refuse) => {
      waiting.set(page, (content, last = false) => answer({ content, last }))
      refused.set(page, () => refuse(new Error()))
    })
  const list = inPage(() => useList(ask, undefined, (_, page, rows) => told.push(`${page}: ${rows.join()}`)))
  const isAsked = (page: number) => vi.waitFor(() => expect([...waiting.keys()].at(-1)).toBe(page))
  for (let page = 0; page < 6; page += 1) {
    const opened = page === 0 ? list.refresh() : list.more()
    waiting.get(page)!([`${page}`])
    await opened
  }
  told.length = 0
  waiting.clear()

  const renewed = list.refresh()
  expect([...waiting.keys()]).toEqual([0])
  waiting.get(0)!(['new', '0'])
  await isAsked(3)
  expect(waiting.size).toBe(4)
  waiting.get(3)!(['2'], true)
  // A new row at the top: each page now starts with the last row of the one before.
  waiting.get(2)!(['1', '2'])
  waiting.get(1)!(['0', '1'])
  await isAsked(5)
  refused.get(4)!()
  await renewed
  expect(list).toMatchObject({ items: ['new', '0', '1', '2'], status: 'ready', isComplete: true })
  expect(told).toEqual(['0: new,0', '1: new,0,1', '2: new,0,1,2', '3: new,0,1,2'])
})

test('rows of another tab are ignored', async () => {
  const tab = ref('open')
  const answers: ((page: ListPage<string>) => void)[] = []
  const list = inPage(() => useList(() => new Promise<ListPage<string>>((go) => answers.push(go)), tab))
  void list.refresh()
  tab.value = 'done'
  await nextTick()
  answers[1]!({ content: ['done'], last: true })
  answers[0]!({ content: ['open'], last: false })
  await vi.waitFor(() => expect(list).toMatchObject({ items: ['done'], isComplete: true }))
})

test('a list that is loading when something is sent from another page loads again, so that it has what was sent', async () => {
  const answers: ((page: ListPage<string>) => void)[] = []
  const list = inPage(() => useList(() => new Promise<ListPage<string>>((go) => answers.push(go))))
  void list.refresh()
  EventBus.emit('SENT_ELSEWHERE')
  answers[1]!({ content: ['sent'], last: true })
  answers[0]!({ content: [], last: true })
  await vi.waitFor(() => expect(list).toMatchObject({ items: ['sent'], isComplete: true }))
})
