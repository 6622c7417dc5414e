import { expect, test } from 'vitest'
import { pendingAgreements } from './agreements'

test.each([
  [0, 0, '会员协议', '隐私政策', ['protocol', 'privacy']],
  [1, 0, '会员协议', '隐私政策', ['privacy']],
  [0, 1, '会员协议', '隐私政策', ['protocol']],
  [0, 0, '', '隐私政策', ['privacy']],
  [0, 1, '', '隐私政策', []],
  [1, 1, '会员协议', '隐私政策', []],
] as const)(
  'with the reminders %d and %d for "%s" and "%s", the user has to accept: %j',
  (membershipAgreementReminder, privacyPolicyReminder, protocolName, privacyPolicyName, asked) => {
    const answer = { membershipAgreementReminder, privacyPolicyReminder }
    expect(pendingAgreements(answer, { protocolName, privacyPolicyName })).toEqual(asked)
  },
)
