import { RoleFormat } from '@/environment/formats'
import { useAppStore } from '@/store/app'

/** Points have the colour of homes there, and that of offices everywhere else: in malls, too. */
function isHome(): boolean {
  const { currentFormat } = useAppStore()
  return currentFormat === RoleFormat.RESIDENCE || currentFormat === RoleFormat.APARTMENT
}

export const pointsColours = (): Record<string, string> =>
  isHome() ? {} : { '--theme-main': '#064c8a', '--theme-disabled': '#9ab7d0' }

/** Of dialogs, which lie outside the page. */
export const pointsTheme = () => (isHome() ? undefined : 'theme-office')
