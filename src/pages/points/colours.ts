import { RoleFormat } from '@/environment/formats'
import { useAppStore } from '@/store/app'

/** Points have the colour of homes there, and that of offices everywhere else: in malls, too. */
export function pointsColours(): Record<string, string> {
  const { currentFormat } = useAppStore()
  const isHome = currentFormat === RoleFormat.RESIDENCE || currentFormat === RoleFormat.APARTMENT
  return isHome ? {} : { '--theme-main': '#064c8a', '--theme-disabled': '#9ab7d0' }
}
