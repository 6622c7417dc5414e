import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { brandAndAgreementCheck, type AgreementCheck } from '@/apis/profile'
import { useAppStore } from '@/store/app'
import { pendingAgreements, useAgreements } from './agreements'

vi.mock('@/apis/profile')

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

test('after the user has accepted, a response from before does not ask them again', async () => {
  setActivePinia(createPinia())
  const store = useAppStore()
  Object.assign(store, { isLogin: true, lbsId: '1', brandId: '10' })
  Object.assign(store.brandDefault, { protocolName: '会员协议', privacyPolicyName: '隐私政策' })
  const answers: ((answer: AgreementCheck) => void)[] = []
  vi.mocked(brandAndAgreementCheck).mockImplementation(() => new Promise((answer) => answers.push(answer)))
  const { reminder, ask, remind, close } = useAgreements()
  const showHome = () => {
    ask()
    return remind()
  }
  const pending = { membershipAgreementReminder: 0, privacyPolicyReminder: 0 } as const

  const first = showHome()
  answers[0]!(pending)
  await first
  expect(reminder.value?.agreements).toEqual(['protocol', 'privacy'])

  // The user has read an agreement on another page, and accepts as soon as they are back.
  const second = showHome()
  close()
  answers[1]!(pending)
  await second
  expect(reminder.value).toBeUndefined()
})
