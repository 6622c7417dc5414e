import { RoleFormat } from '@/environment/formats'
import { getLang } from '@/lang'
import { useAppStore } from '@/store/app'

/** Returns the texts for the holder of a card: a company at office sites, a home at others. */
export function unitTexts(isOffice = useAppStore().currentFormat === RoleFormat.OFFICE): {
  label: string
  placeholder: string
} {
  const { office_building: company, residence: home } = getLang('constants.index.formatEntity')
  return isOffice ? company : home
}
