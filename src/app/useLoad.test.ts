import { effectScope } from 'vue'
import { beforeEach, expect, test } from 'vitest'
import { createPinia, setActivePinia } from 'pinia'
import { useAppStore } from '@/store/app'
import { useLoad } from './useLoad'

beforeEach(() => setActivePinia(createPinia()))

const inPage = <Result>(setup: () => Result) => effectScope().run(setup)!

test('only the latest question is answered', async () => {
  const answers: ((answer: string) => void)[] = []
  const load = inPage(() => useLoad(() => new Promise<string>((resolve) => answers.push(resolve))))
  const first = load.load()
  const second = load.load()
  answers[1]!('new')
  answers[0]!('old')
  await Promise.all([first, second])
  expect(load).toMatchObject({ status: 'ready', data: 'new' })
})

test('a failure shows, unless there is something to keep in view', async () => {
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

test('an abandoned sign-in is asked for again by the user, not by the next show', async () => {
  let questions = 0
  const load = inPage(() =>
    useLoad(async () => {
      questions += 1
      return undefined
    }),
  )
  await load.load()
  expect(load.status).toBe('failed')
  await load.load()
  expect(questions).toBe(1)
  await load.retry()
  expect(questions).toBe(2)
  useAppStore().isLogin = true
  await load.load()
  expect(questions).toBe(3)
})
