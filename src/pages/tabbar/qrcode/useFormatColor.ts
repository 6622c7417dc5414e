import { computed } from 'vue'
import { RoleFormat } from '@/environment/formats'
import { useAppStore } from '@/store/app'
import { useThemeStore } from '@/store/theme'

/** The colour by which people know a pass of this kind of site. */
export function useFormatColor() {
  const store = useAppStore()
  const theme = useThemeStore()
  const isZephra = computed(() => theme.themeName === 'zephra')
  const color = computed(() => {
    if (isZephra.value) return '#000000'
    const isHome =
      store.currentFormat === RoleFormat.APARTMENT || store.currentFormat === RoleFormat.RESIDENCE
    return isHome ? '#C87035' : '#004E8F'
  })
  return { color, isZephra }
}
