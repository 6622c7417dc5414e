import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { Abandoned } from '@/apis/config/failures'
import { showToast } from '@/platform/messages'
import { showModal } from './modal'
import { useAction } from './useAction'

vi.mock('@/platform/messages', () => ({ showToast: vi.fn(), hideLoading: vi.fn() }))
vi.mock('./modal', () => ({ showModal: vi.fn(async () => 'confirm') }))

beforeEach(() => {
  vi.clearAllMocks()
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

test.each([
  ['the user says no', 'cancel', async () => {}, []],
  ['it is refused', 'confirm', () => Promise.reject({ message: 'too late' }), [[{ title: 'too late' }]]],
  ['nobody signed in', 'confirm', () => Promise.reject(new Abandoned()), []],
] as const)('nothing counts as done when %s', async (_, answer, send, told) => {
  vi.mocked(showModal).mockResolvedValue(answer)
  const done = vi.fn()
  await useAction(send, { confirm: () => ({}), done }).run()
  expect(done).not.toHaveBeenCalled()
  expect(vi.mocked(showToast).mock.calls).toEqual(told)
})
