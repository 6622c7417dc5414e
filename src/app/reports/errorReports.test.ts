import { expect, test, vi } from 'vitest'
import { Abandoned } from '@/apis/config/failures'
import { onUncaught } from '@/platform/appLife'
import { Reporter } from '@/platform/reports'
import { reportError } from './errorReports'

vi.mock('@/platform/reports')

test('abandoned requests are not reported', () => {
  onUncaught(reportError)
  vi.spyOn(console, 'error').mockReturnValue()
  const reject = (reason: Error) =>
    dispatchEvent(Object.assign(new Event('unhandledrejection', { cancelable: true }), { reason }))
  const isLogged = [new Abandoned(), new Error('broken')].map(reject)
  expect(isLogged).toEqual([false, true])
  expect(Reporter.prototype.add).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ message: 'broken' }),
  )
})
