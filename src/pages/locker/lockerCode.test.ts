import { expect, test } from 'vitest'
import { readLockerCode } from './lockerCode'

const ADDRESS = 'https://velmora.example/locker'

test.each([
  [`${ADDRESS}?lbsId=1001&lockerId=12&isScan=1&projectId=100`, { lbsId: '1001', lockerId: '12' }],
  [`${ADDRESS}?lockerId=012&lbsId=1001?from=print`, { lbsId: '1001', lockerId: '12' }],
  [`${ADDRESS}?lbsId=1001&lockerId=A12`, undefined],
  [`${ADDRESS}?lbsId=1001&lockerId=`, undefined],
  [`${ADDRESS}?lockerId=12`, undefined],
  ['lbsId=1001&lockerId=12', undefined],
  [`${ADDRESS}?lbsId=%E0%A4%A&lockerId=12%`, undefined],
  ['', undefined],
])('the QR code "%s"', (text, code) => {
  expect(readLockerCode(text)).toEqual(code)
})
