import { vi } from 'vitest'
import type { Navigation } from '../navigation'

const opens = () => vi.fn(async () => true)

/** All pages of a test share these functions. */
const navigation = {
  navigateTo: opens(),
  redirectTo: opens(),
  switchTab: opens(),
  openAddress: opens(),
  navigateBack: vi.fn(),
  backOnError: vi.fn(),
  redirectOrBackTo: vi.fn(),
  redirectPast: opens(),
  signInFirst: opens(),
  isHere: () => true,
} satisfies Record<keyof Navigation, unknown>

export const useNavigation = () => navigation
export const navigationHere = () => navigation
