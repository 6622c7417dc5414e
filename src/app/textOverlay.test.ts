import { beforeEach, expect, test, vi } from 'vitest'
import { get } from '@/apis/config/request'
import { getLang, initLang, t, type TextKey } from '@/lang'
import { getI18n } from './textOverlay'

vi.mock('@/apis/config/request')

const answer = (reply: unknown) => vi.mocked(get).mockResolvedValue(reply)

beforeEach(() => initLang('zh'))

test('later entries win, empty texts change nothing, and neither texts nor groups turn into the other', async () => {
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

test('every run starts from the texts that ship, which a failing service leaves in place', async () => {
  answer({ 'zh-CN': [{ key_value: { apis: { request: { error: '改' } } } }] })
  await getI18n()
  vi.mocked(get).mockRejectedValue(new Error())
  await getI18n()
  expect(t('apis.request.error')).toBe('出错了，请稍后重试')
})

test('placeholders are filled only when parameters are given', () => {
  expect(t('utils.datetime.hours')).toBe(' 共{number}小时')
  expect(t('utils.datetime.hours', { number: 3 })).toBe(' 共3小时')
  expect(t('utils.datetime.hours', {})).toBe(' 共小时')
  expect(t('pages.account.parkingSpaceNumber', { number: null })).toBe('null个车位')
  expect(t('no.such.key' as TextKey)).toBe('no.such.key')
  expect(getLang('pages.login')).toHaveProperty('areaCode')
})
