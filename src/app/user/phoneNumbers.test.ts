import { beforeEach, expect, test } from 'vitest'
import { initLang } from '@/lang'
import { storage } from '@/platform/storage'
import { isWrongNumber, keepZoneCode, plainNumber, wrongNumberText, zoneCode } from './phoneNumbers'

beforeEach(() => localStorage.clear())

test.each([undefined, '+852', {}, { zh: '', en: '', areaCode: '' }])(
  'if %j is stored, phone forms start with the code of mainland China',
  (stored) => {
    storage.write('defaultZoneCode', stored)
    expect(zoneCode().areaCode).toBe('+86')
    expect(isWrongNumber('123')).toBe(true)
  },
)

test.each(['＋８６ １３８ ００００ ０００１', '0086 138-0000-0001', '+86 (138) 0000.0001'])(
  'the phone number "%s" is sent as eleven digits',
  (written) => expect(plainNumber(written)).toBe('13800000001'),
)

test('a chosen country code stays, and its numbers can have any form', () => {
  keepZoneCode({ areaCode: '+852', zhName: '中国香港', enName: 'Hong Kong, China' })
  expect(zoneCode()).toEqual({ zh: '+852 中国香港', en: '+852 Hong Kong, China', areaCode: '+852' })
  expect(isWrongNumber('+852 123')).toBe(false)
  expect(isWrongNumber('+86 138 0000 0001')).toBe(true)
})

test('a user who writes the code of another country than the chosen one is asked to choose it', async () => {
  await initLang('zh')
  keepZoneCode({ areaCode: '+852', zhName: '中国香港', enName: 'Hong Kong, China' })
  expect(wrongNumberText()).toBe('选择国家/地区代码')
})
