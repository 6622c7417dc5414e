import { createApp, effectScope, nextTick, ref, type EffectScope } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import { createPinia, setActivePinia } from 'pinia'
import { DEFAULT_CONFIG } from '@/apis/config/call'
import { Abandoned, errorHandler } from '@/apis/config/failures'
import { EventBus } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { pageKey } from '@/platform/pages'
import { Page } from '@/platform/pages/page'
import { useAppStore } from '@/store/app'
import { useList, type ListPage } from './useList'
import { useLoad } from './useLoad'

vi.mock('@/platform/messages', () => ({ showToast: vi.fn() }))
const isElsewhere = ref(false)
vi.mock('../site/pageSites', () => ({ isElsewhere: () => isElsewhere.value }))

beforeEach(() => setActivePinia(createPinia()))

const inPage = <Result>(setup: () => Result) => effectScope().run(setup)!
/** The same for a page that isn't on top. */
const inCoveredPage = <Result>(setup: () => Result) =>
  createApp({})
    .provide(pageKey, new Page('/a', { path: 'a', title: '' }, {}))
    .runWithContext(() => inPage(setup))

test('only the latest request counts', async () => {
  const answers: ((answer: string) => void)[] = []
  const load = inPage(() => useLoad(() => new Promise<string>((resolve) => answers.push(resolve))))
  const first = load.load()
  const second = load.load()
  answers[1]!('new')
  answers[0]!('old')
  await Promise.all([first, second])
  expect(load).toMatchObject({ status: 'ready', data: 'new' })
})

test('a failure is shown, unless there is older data to keep', async () => {
  let isDown = true
  const load = inPage(() => useLoad(async () => (isDown ? Promise.reject(new Error()) : 'list')))
  await load.load()
  expect(load.status).toBe('failed')
  isDown = false
  await load.retry()
  isDown = true
  await load.load()
  expect(load).toMatchObject({ status: 'ready', data: 'list' })
})

test('no failure is shown after the page has closed, or while another one is on top', async () => {
  vi.useFakeTimers()
  const ask = vi.fn(async (): Promise<unknown> => {
    const failure = { message: 'offline' }
    errorHandler(DEFAULT_CONFIG, failure, failure.message)
    throw failure
  })
  // No page is on top in this test.
  for (const leave of [(page: EffectScope) => page.stop(), () => {}]) {
    // Only the first of several failures within a short time is shown.
    await vi.advanceTimersByTimeAsync(10_000)
    const page = effectScope()
    const load = inCoveredPage(() => page.run(() => useLoad(ask))!)
    ask.mockResolvedValueOnce('old data')
    await load.load()
    void load.load()
    leave(page)
    await vi.advanceTimersByTimeAsync(0)
  }
  expect(showToast).not.toHaveBeenCalled()
  vi.useRealTimers()
})

test('after the user has left the sign-in, only they can start the request again', async () => {
  let requests = 0
  const load = inPage(() =>
    useLoad(async () => {
      requests += 1
      throw new Abandoned()
    }),
  )
  await load.load()
  expect(load.status).toBe('failed')
  await load.load()
  expect(requests).toBe(1)
  await load.retry()
  expect(requests).toBe(2)
  useAppStore().isLogin = true
  await load.load()
  expect(requests).toBe(3)
})

test('a page sends its request again if it is shown during the sign-in, but not after the user has left the sign-in', async () => {
  const leaveSignIn: (() => void)[] = []
  const load = inPage(() =>
    useLoad(() => new Promise((_, reject) => leaveSignIn.push(() => reject(new Abandoned())))),
  )
  const first = load.load()
  void load.load()
  leaveSignIn[0]!()
  await first
  await load.load()
  expect(leaveSignIn).toHaveLength(2)
})

test('when the data depends on something else, the old data goes and its late response is ignored', async () => {
  const month = ref(1)
  const answers: ((answer: string) => void)[] = []
  const load = inPage(() => useLoad(() => new Promise<string>((resolve) => answers.push(resolve)), month))
  month.value = 2
  await nextTick()
  expect(answers).toHaveLength(0)
  void load.load()
  answers[0]!('February')
  await vi.waitFor(() => expect(load.data).toBe('February'))
  month.value = 3
  await nextTick()
  expect(load).toMatchObject({ status: 'loading', data: undefined })
  month.value = 4
  await nextTick()
  answers[1]!('March')
  answers[2]!('April')
  await vi.waitFor(() => expect(load.data).toBe('April'))
})

test.each([
  ['data that is only shown loads again', undefined, 3],
  ['data that the user edits stays', 'nothing else', 1],
] as const)(
  'when the site changes, or something was sent from a page that the user has left, %s',
  async (_, about, times) => {
    const ask = vi.fn(async () => 'answer')
    const load = inPage(() => useLoad(ask, about))
    await load.load()
    useAppStore().lbsId = '2'
    await nextTick()
    EventBus.emit('SENT_ELSEWHERE')
    expect(ask).toHaveBeenCalledTimes(times)
  },
)

test('what appears on a page while the user is at another site loads when they return', async () => {
  useAppStore().lbsId = '1'
  isElsewhere.value = true
  const ask = vi.fn(async () => ({ content: [], last: true }))
  const [load, list] = inCoveredPage(() => [useLoad(ask), useList(ask)] as const)
  void load.load()
  void list.refresh()
  expect(ask).not.toHaveBeenCalled()
  isElsewhere.value = false
  await vi.waitFor(() => expect([load.status, list.status]).toEqual(['ready', 'ready']))
})

test("a response that arrives while the user is at another site doesn't count, even if the next request fails", async () => {
  useAppStore().lbsId = '1'
  const answers: (() => void)[] = []
  const ask = vi.fn(
    () =>
      new Promise<ListPage<string>>((resolve) => answers.push(() => resolve({ content: [], last: true }))),
  )
  const [load, list] = inCoveredPage(() => [useLoad(ask), useList(ask)] as const)
  const loaded = [load.load(), list.refresh()]
  isElsewhere.value = true
  await nextTick()
  answers.forEach((answer) => answer())
  await Promise.all(loaded)
  ask.mockRejectedValue(new Error())
  isElsewhere.value = false
  await vi.waitFor(() => expect([load.status, list.status]).toEqual(['failed', 'failed']))
})
