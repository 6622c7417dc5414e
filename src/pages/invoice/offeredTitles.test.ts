import { expect, test } from 'vitest'
import type { InvoiceTitle } from '@/apis/invoice'
import { cutTitle, mergeTitles } from './offeredTitles'

const title = (id: string, name: string, contactInfo = ''): InvoiceTitle => ({
  id,
  title: name,
  titleType: '1',
  taxCode: '',
  address: '',
  tel: '',
  bankName: '',
  bankAccount: '',
  contactInfo,
  areaCode: '',
})

test('a company title that was used before is offered once, with its last contact', () => {
  const saved = [title('1', '林予安'), title('2', '云桥', 'a@b.cn'), title('3', '云桥', 'c@d.cn')]
  const offered = mergeTitles([title('10', '云桥'), title('11', '远帆')], saved)
  expect(
    offered.map(({ id, titleType, contactInfo, source }) => [id, titleType, contactInfo, source]),
  ).toEqual([
    ['10', '2', 'a@b.cn', 'system'],
    ['11', '2', '', 'system'],
    ['1', '1', '', 'user'],
    ['3', '1', 'c@d.cn', 'user'],
  ])
})

test.each([
  ['a'.repeat(120), 100],
  ['发'.repeat(60), 50],
  [`a${'发'.repeat(60)}`, 50],
  ['😀'.repeat(60), 50],
  ['短', 1],
])('%s… is cut to the maximum length', (text, length) => {
  expect(cutTitle(text)).toBe(text.slice(0, length))
})
