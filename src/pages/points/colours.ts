import { RoleFormat } from '@/environment/formats'
import { useAppStore } from '@/store/app'

/** At residential sites, points have the colour of homes; everywhere else, also in malls, that of offices. */
function isHome(): boolean {
  const { currentFormat } = useAppStore()
  return currentFormat === RoleFormat.RESIDENCE || currentFormat === RoleFormat.APARTMENT
}

export const pointsColours = (): Record<string, string> =>
  isHome() ? {} : { '--theme-main': '#064c8a', '--theme-disabled': '#9ab7d0' }

/** For dialogs, which are drawn outside the page. */
export const pointsTheme = () => (isHome() ? undefined : 'theme-office')
