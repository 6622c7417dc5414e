import { beforeEach, expect, test, vi } from 'vitest'
import { get } from '@/apis/config/request'
import { getLang, initLang, t, type TextKey } from '@/lang'
import { largeStorage } from '@/platform/largeStorage'
import { storage } from '@/platform/storage'
import { getI18n, startTexts } from './textOverlay'

vi.mock('@/apis/config/request')
vi.mock('@/platform/largeStorage')

const kept = new Map<string, unknown>()

const answer = (reply: object) => vi.mocked(get.record).mockResolvedValue(reply)

beforeEach(async () => {
  kept.clear()
  vi.mocked(largeStorage.write).mockImplementation(async (key, value) => Boolean(kept.set(key, value)))
  vi.mocked(largeStorage.read).mockImplementation(async (key, fits) => {
    const value = kept.get(key)
    return fits(value) ? value : undefined
  })
  await initLang('zh')
})

test('the last entry for a text counts, and entries that are empty or have the wrong type are ignored', async () => {
  const poisoned = JSON.parse('{"__proto__": {"polluted": "yes"}, "a.__proto__.polluted": "yes"}') as object
  answer({
    'zh-CN': [
      { key_value: { apis: { request: { error: '一', loading: '', updating: { now: '深' } } } } },
      { other: 1 },
      { key_value: { apis: { request: { error: '二' } }, pages: '无', added: { text: '新' }, ...poisoned } },
    ],
  })
  await getI18n()
  expect(t('apis.request.error')).toBe('二')
  expect(t('apis.request.loading')).toBe('正在加载...')
  expect(t('apis.request.updating')).toBe('正在更新...')
  expect(t('pages.account.setup')).toBe('设置')
  expect(t('added.text' as TextKey)).toBe('新')
  expect({}).not.toHaveProperty('polluted')
})

test('each response replaces the last one, which stays while the service is down', async () => {
  answer({ 'zh-CN': [{ key_value: { apis: { request: { error: '改', loading: '改' } } } }] })
  await getI18n()
  answer({ 'zh-CN': [{ key_value: { apis: { request: { error: '再改' } } } }] })
  await getI18n()
  vi.mocked(get.record).mockRejectedValue(new Error())
  await getI18n()
  expect(t('apis.request.error')).toBe('再改')
  expect(t('apis.request.loading')).toBe('正在加载...')
})

test('an English start shows the texts of the last response, also those that an earlier version of the app has stored', async () => {
  const texts = (error: string) => ({ zh: {}, en: { apis: { request: { error } } }, time: 1 })
  await initLang('en')

  storage.write('LangI18n', texts('Oops'))
  await startTexts()
  expect(t('apis.request.error')).toBe('Oops')

  answer({ 'en-US': [{ key_value: { apis: { request: { error: 'Sorry' } } } }] })
  await getI18n()
  await vi.waitFor(() => expect(storage.read('LangI18n')).toBeUndefined())
  await startTexts()
  expect(t('apis.request.error')).toBe('Sorry')

  kept.set('LangI18n', { en: 'broken' })
  await startTexts()
  expect(t('apis.request.networkError')).not.toBe('apis.request.networkError')
})

test('placeholders are filled only when parameters are given', () => {
  expect(t('utils.datetime.hours')).toBe(' 共{number}小时')
  expect(t('utils.datetime.hours', { number: 3 })).toBe(' 共3小时')
  expect(t('utils.datetime.hours', {})).toBe(' 共小时')
  expect(t('pages.account.parkingSpaceNumber', { number: null })).toBe('null个车位')
  expect(t('no.such.key' as TextKey)).toBe('no.such.key')
  expect(getLang('pages.login')).toHaveProperty('areaCode')
})
