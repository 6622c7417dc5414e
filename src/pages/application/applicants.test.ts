import { expect, test, vi } from 'vitest'
import { getAuthList } from '@/apis/profile'
import { getApplicants, keepApplicants } from './applicants'

vi.mock('@/apis/profile')

test("the form gets the applicants' names from the list, and loads them if a link has skipped the list", async () => {
  const linked = { companyNumber: 't2', userName: 'Gu Yan', status: 2 }
  vi.mocked(getAuthList).mockResolvedValue([linked, { ...linked, isExpired: true }] as never)

  keepApplicants([{ companyNumber: 't1', userName: 'Lin' }])
  expect(await getApplicants(['t1'])).toEqual([{ companyNumber: 't1', userName: 'Lin' }])
  expect(getAuthList).not.toHaveBeenCalled()
  expect(await getApplicants(['t1', 't2'])).toEqual([linked])
})
