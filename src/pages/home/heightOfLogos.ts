import { getNavigationBarHeight } from '@/store/navigationBar'

/** Pixels above the site's name, in the picture and in the bar. Without a logo only the phone's own signs stand there. */
export const heightOfLogos = (hasLogo: boolean) => getNavigationBarHeight() - (hasLogo ? 0 : 44)
