import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { showToast } from '@/platform/messages'
import { getNetworkState, onNetworkChange, type NetworkState } from '@/platform/network'
import { useAppStore } from '@/store/app'
import { onNetworkStatusChange } from './networkNotice'

vi.mock('@/platform/messages')
vi.mock('@/platform/network')

test('a change of network is shown, unless the last message is very recent', () => {
  vi.useFakeTimers()
  setActivePinia(createPinia())
  let report: (state: NetworkState) => void = () => {}
  vi.mocked(onNetworkChange).mockImplementation((listener) => {
    report = listener
    return () => {}
  })
  vi.mocked(getNetworkState).mockReturnValue({ isConnected: true, networkType: 'wifi' })
  onNetworkStatusChange()

  const notices = (['wifi', 'wifi', '4g', 'none', 'wifi'] as const).map((networkType) => {
    report({ isConnected: networkType !== 'none', networkType })
    vi.advanceTimersByTime(1000)
    return vi.mocked(showToast).mock.calls.length
  })
  expect(notices).toEqual([0, 0, 1, 1, 2])
  expect(useAppStore().networkStatus).toMatchObject({ isConnected: true, networkType: 'wifi' })
})
