import { defineStore } from 'pinia'
import { stage } from '@/environment'
import { PALETTES, RoleFormat, type Format } from '@/environment/formats'
import { RUVO_MODEL_LBS, ZEO_MODEL_LBS } from '@/environment/projects'
import type { Lbs } from './records'

/** The colours of the current site. */
export const useThemeStore = defineStore('theme', {
  state: () => ({ ...PALETTES.office_building }),
  actions: {
    /** The office sites of two projects have the theme Zephra. An unknown format leaves the theme as it is. */
    updateTheme({ id, format }: Pick<Lbs, 'id' | 'format'>) {
      const isZephra = [RUVO_MODEL_LBS, ZEO_MODEL_LBS].some((sites) => sites[stage].office === id)
      const role = isZephra ? RoleFormat.ZEPHRA : RoleFormat[format as Format]
      // Changes the existing object, because views keep a reference to it.
      if (role) Object.assign(this.$state, PALETTES[role])
    },
  },
})
