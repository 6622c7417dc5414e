import { getNavigationBarHeight } from '@/store/navigationBar'

/**
 * The space above the site's name in pixels, in the picture and in the bar. Without a logo, it only contains the phone's
 * status bar.
 */
export const heightOfLogos = (hasLogo: boolean) => getNavigationBarHeight() - (hasLogo ? 0 : 44)
