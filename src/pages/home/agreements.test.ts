import { expect, test } from 'vitest'
import { openAgreements } from './agreements'

test.each([
  [0, 0, '会员协议', '隐私政策', ['protocol', 'privacy']],
  [1, 0, '会员协议', '隐私政策', ['privacy']],
  [0, 1, '会员协议', '隐私政策', ['protocol']],
  [0, 0, '', '隐私政策', ['privacy']],
  [0, 1, '', '隐私政策', []],
  [1, 1, '会员协议', '隐私政策', []],
] as const)(
  'answers %d and %d for "%s" and "%s" ask for %j',
  (membershipAgreementReminder, privacyPolicyReminder, protocolName, privacyPolicyName, asked) => {
    const answer = { membershipAgreementReminder, privacyPolicyReminder }
    expect(openAgreements(answer, { protocolName, privacyPolicyName })).toEqual(asked)
  },
)
