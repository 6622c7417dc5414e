import { RoleFormat } from '@/environment/formats'
import { getLang } from '@/lang'
import { useAppStore } from '@/store/app'

/** What the holders of cards are called at the current site: companies in offices, homes elsewhere. */
export function unitTexts(): { label: string; placeholder: string } {
  const { office_building: company, residence: home } = getLang('constants.index.formatEntity')
  return useAppStore().currentFormat === RoleFormat.OFFICE ? company : home
}
