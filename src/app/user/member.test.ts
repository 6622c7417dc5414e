import { expect, test, vi } from 'vitest'
import { getVIPIntegral, type VIPIntegral } from '@/apis/profile'
import { loadMember, memberCode } from './member'

vi.mock('@/apis/profile')

test('after a change of site, a late response does not bring back the code of the last one', async () => {
  const answers: ((member: VIPIntegral) => void)[] = []
  vi.mocked(getVIPIntegral).mockImplementation(() => new Promise((answer) => answers.push(answer)))
  const member = (vipcode: string) => ({ vipcode }) as VIPIntegral
  const loads = [loadMember(), loadMember()]
  answers[1]!(member('new'))
  await loads[1]
  answers[0]!(member('old'))
  await loads[0]
  expect(memberCode()).toBe('new')
})
