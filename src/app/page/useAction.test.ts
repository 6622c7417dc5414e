import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { Abandoned } from '@/apis/config/failures'
import { EventBus } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { pageKey } from '@/platform/pages'
import { Page } from '@/platform/pages/page'
import { showModal } from '../modal'
import { useAction } from './useAction'

vi.mock('@/platform/messages', () => ({ showToast: vi.fn(), hideLoading: vi.fn() }))
vi.mock('../modal', () => ({ showModal: vi.fn(async () => 'confirm') }))

beforeEach(() => {
  setActivePinia(createPinia())
})

test('two taps send once', async () => {
  const send = vi.fn(async (id: string) => id)
  const done = vi.fn()
  const action = useAction(send, { confirm: () => ({ content: 'Really?' }), done })
  await Promise.all([action.run('7'), action.run('7')])
  expect(send).toHaveBeenCalledOnce()
  expect(done).toHaveBeenCalledExactlyOnceWith('7', '7')
  expect(action.isBusy).toBe(false)
})

test('of two choices only the latest counts, whichever response comes first', async () => {
  const answers: (() => void)[] = []
  const send = (id: string) => new Promise<string>((resolve) => answers.push(() => resolve(id)))
  const done = vi.fn()
  const choice = useAction(send, { isChoice: true, done })
  const runs = [choice.run('7'), choice.run('8')]
  answers.reverse().forEach((answer) => answer())
  await Promise.all(runs)
  expect(done).toHaveBeenCalledExactlyOnceWith('8', '8')
  expect(choice.isBusy).toBe(false)
})

test("if the page with the result doesn't open, the user gets a message instead", async () => {
  const makes = { told: () => 'booked' }
  await useAction(async () => {}, { done: async () => false, makes }).run()
  expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: 'booked' })
})

test.each([
  ['the user cancels', 'cancel', async () => {}, []],
  ['it is refused', 'confirm', () => Promise.reject({ message: 'too late' }), [[{ title: 'too late' }]]],
  ['the user leaves the sign-in', 'confirm', () => Promise.reject(new Abandoned()), []],
] as const)("`done` isn't called if %s", async (_, answer, send, told) => {
  vi.mocked(showModal).mockResolvedValue(answer)
  const done = vi.fn()
  await useAction(send, { confirm: () => ({}), done }).run()
  expect(done).not.toHaveBeenCalled()
  expect(vi.mocked(showToast).mock.calls).toEqual(told)
})

describe('if the user has gone to another page', () => {
  const makes = { told: () => 'booked', listedOn: 'repair/repair-list' } as const
  const page = new Page('/form', { path: 'form', title: '' }, {})

  function book(send: () => Promise<unknown>) {
    const app = createApp({})
    app.provide(pageKey, page)
    return app.runWithContext(() => useAction(send, { makes })).run()
  }

  test('a success is shown there, and lists load again', async () => {
    const renew = vi.fn()
    EventBus.on('SENT_ELSEWHERE', renew)
    await book(async () => {})
    expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: 'booked' })
    expect(renew).toHaveBeenCalledOnce()
  })

  test.each([
    [
      'without a response, a message says that the request may have worked',
      { errMsg: 'request:fail timeout', isUndecided: true },
      '提交可能已经成功',
    ],
    ['a refusal is shown with its reason', { message: 'too late' }, 'too late'],
  ])('%s', async (_, failure, words) => {
    await book(() => Promise.reject(failure))
    const [[message]] = vi.mocked(showToast).mock.calls as [[{ title: string }]]
    expect(message.title).toContain(words)
  })
})

test("after a failure the record is loaded again, but not if the user didn't sign in", async () => {
  const failed = vi.fn()
  await useAction(() => Promise.reject(new Abandoned()), { failed }).run()
  expect(failed).not.toHaveBeenCalled()
  await useAction(() => Promise.reject({ message: 'too late' }), { failed }).run()
  expect(failed).toHaveBeenCalledOnce()
})

test("a sent form isn't sent again, however often the next page fails to open", async () => {
  const send = vi.fn(async () => 'order 7')
  const done = vi.fn()
  const action = useAction(send, { done, endsForm: true })
  await action.run()
  await action.run()
  expect(send).toHaveBeenCalledOnce()
  expect(done.mock.calls).toEqual([['order 7'], ['order 7']])
})
