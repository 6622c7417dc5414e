import { expect, test, vi } from 'vitest'
import { getI18n } from '../src/app/texts/textOverlay'
import '@/store'
import { flatten } from '@/utils/records'
import { gateway } from '.'

test("every Chinese text has an English one, in the app's pack or among the operator's texts", async () => {
  vi.stubGlobal('fetch', (url: string, request: RequestInit) => gateway.request(url, request))
  const { en } = await getI18n()
  const chinese = Object.entries(flatten(en)).filter(([, text]) => /\p{Script=Han}/u.test(String(text)))
  expect(chinese).toEqual([])
})
