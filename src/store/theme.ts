import { defineStore } from 'pinia'
import { stage } from '@/environment'
import { PALETTES, RoleFormat, type Format } from '@/environment/formats'
import { RUVO_MODEL_LBS, ZEO_MODEL_LBS } from '@/environment/projects'
import type { Lbs } from './records'

/** The palette that the current site is dressed in. */
export const useThemeStore = defineStore('theme', {
  state: () => ({ ...PALETTES.office_building }),
  actions: {
    /** Two projects dress their office site as Zephra. A site of an unknown format changes nothing. */
    updateTheme({ id, format }: Pick<Lbs, 'id' | 'format'>) {
      const isZephra = [RUVO_MODEL_LBS, ZEO_MODEL_LBS].some((sites) => sites[stage].office === id)
      const role = isZephra ? RoleFormat.ZEPHRA : RoleFormat[format as Format]
      // Field by field: views hold on to the theme and follow it.
      if (role) Object.assign(this.$state, PALETTES[role])
    },
  },
})
