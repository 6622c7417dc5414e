import { expect, test, vi } from 'vitest'
import { qrCodeAutoPoints } from '@/apis/points'
import { claimPoints, saleOf } from './receipts'

vi.mock('@/apis/points')

test.each([
  ['https://points.example/receipt?saleId=A%2F7&shop=3', 'A%2F7'],
  ['receipt?shop=3&saleId=8?saleId=9', '8'],
  ['https://points.example/receipt?shop=3', undefined],
  ['https://points.example/receipt?saleId=', undefined],
  ['saleId=7', undefined],
])('the sale in the code "%s" is %s', (text, sale) => expect(saleOf(text)).toBe(sale))

test.each([
  [15, '恭喜获得积分15分'],
  ['15', '恭喜获得积分15分'],
  ['0', '该笔积分为0'],
  [{ errorCode: 'USED', errorMessage: '该小票已积分' }, '该小票已积分'],
])('the response %j to a claim is shown as "%s"', async (answer, words) => {
  vi.mocked(qrCodeAutoPoints).mockResolvedValue(answer)
  expect(await claimPoints('7')).toBe(words)
})

test('a claim without a response fails, and a refusal shows its reason', async () => {
  vi.mocked(qrCodeAutoPoints).mockResolvedValue(undefined)
  await expect(claimPoints('7')).rejects.toThrow()
  vi.mocked(qrCodeAutoPoints).mockRejectedValue({ code: '7', data: { errorMessage: '小票已过期' } })
  expect(await claimPoints('7')).toBe('小票已过期')
})
