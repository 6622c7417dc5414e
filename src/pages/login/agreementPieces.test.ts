import { expect, test } from 'vitest'
import { agreementPieces } from './agreementPieces'

const sentence = '我同意关于<b>{member}</b>和<b>{ policy }</b>'

test.each([
  ['《会员协议》', '《隐私政策》', ['我同意关于', '《会员协议》', '和', '《隐私政策》']],
  ['《会员协议》', '', ['我同意关于', '《会员协议》']],
  ['', '《隐私政策》', ['我同意关于', '《隐私政策》']],
  ['<img src=x>', '《隐私政策》', ['我同意关于', '<img src=x>', '和', '《隐私政策》']],
])('member "%s", policy "%s"', (member, policy, texts) => {
  expect(agreementPieces(sentence, { member, policy }).map(({ text }) => text)).toEqual(texts)
})
