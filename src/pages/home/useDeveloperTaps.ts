import { useNavigation } from '@/app/routing/navigation'
import { stage } from '@/environment'
import { useTimers } from '@/utils/useTimers'

const TAPS = 6
const TIME = 5000

/** Several quick taps open the tools for developers, except in the public stage. */
export function useDeveloperTaps() {
  const { navigateTo } = useNavigation()
  const after = useTimers()
  let count = 0
  let forget = () => {}

  return function tap(): void {
    if (stage === 'prod') return
    if (count === 0) forget = after(TIME, () => (count = 0))
    count += 1
    if (count < TAPS) return
    forget()
    count = 0
    void navigateTo('account/dev-tools')
  }
}
