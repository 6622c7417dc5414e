import { expect, test } from 'vitest'
import * as patterns from './patterns'

const cases: [Exclude<keyof typeof patterns, 'isPhoneNumber'>, string[], string[]][] = [
  [
    'EMAIL_REG',
    ['li.wei@mail.example.com', '"li wei"@example.com', 'li@[10.0.0.1]', '李@example.com'],
    [
      'li@example',
      'li..wei@example.com',
      '.li@example.com',
      'li wei@example.com',
      'li@example.c',
      'li@10.0.0.1',
    ],
  ],
  ['PHONE_REG', ['13800000000'], ['1380000000', '138000000000', '23800000000', ' 13800000000']],
  ['PASSWORD_REG', ['abcd1234'], ['abcd123', 'abcdefgh', '12345678', 'abcd 1234', 'a1'.repeat(16)]],
  [
    'IDCARD_REG',
    ['11010119900307123X', '110101200012311234'],
    ['110101199013071234', '110101199003321234', '010101199003071234', '11010119900307123'],
  ],
  ['PASSPORT_REG', ['', 'E12345678'], ['E1234-5678', '1'.repeat(19)]],
  ['HKM_REG', ['H1234567890', 'M1234567890'], ['A1234567890', 'H123456789']],
  ['TW_REG', ['1234567890'], ['123456789', '12345678901']],
  [
    'DRIVE_LICENSE_RSG',
    ['110000000000', '650000000000', '820000000000'],
    ['100000000000', '660000000000', '830000000000', '11000000000'],
  ],
  ['OLD_FOREIGN_PERMANENT_RESIDENT_IDCARD_REG', ['USA110190030712'], ['US1110190030712', 'USA110190130712']],
  [
    'NEW_FOREIGN_PERMANENT_RESIDENT_IDCARD_REG',
    ['91101019900307123X'],
    ['81101019900307123X', '911010189003071234'],
  ],
  ['OTHER_REG', ['军官证A12'], ['', 'A-12', '证'.repeat(31)]],
]

test.each(cases)('%s accepts and refuses the right texts', (name, accepted, refused) => {
  const passes = (text: string) => patterns[name].test(text)
  expect(accepted.filter((text) => !passes(text))).toEqual([])
  expect(refused.filter(passes)).toEqual([])
})
