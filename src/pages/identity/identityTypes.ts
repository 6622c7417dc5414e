import type { Format, ThemeName } from '@/environment/formats'
import { DLWA_MODEL, MBTR_MODEL, MUTA_MODEL } from '@/environment/projects'
import { useThemeStore } from '@/store/theme'

/** The kinds of identities: employee of a company or a shop, or resident. */
export type IdentityType = Exclude<Format, 'PARKING'>

export const IDENTITY_TYPES: readonly IdentityType[] = ['OFFICE', 'RESIDENCE', 'APARTMENT', 'RETAIL']

export const isIdentityType = (text = ''): text is IdentityType =>
  (IDENTITY_TYPES as readonly string[]).includes(text)

export const isAtWork = (type: string): type is 'OFFICE' | 'RETAIL' => type === 'OFFICE' || type === 'RETAIL'

/**
 * Returns the theme class for the colours of an identity, whatever the current site is. Zephra keeps its own colours.
 */
export function themeOf(type: string): `theme-${ThemeName}` | '' {
  if (useThemeStore().themeName === 'zephra') return 'theme-zephra'
  return isIdentityType(type) ? `theme-${type.toLowerCase() as Lowercase<IdentityType>}` : ''
}

const isIn = (models: readonly (readonly string[])[], projectId = '') =>
  models.some((model) => model.includes(projectId))

/** Three projects ask office employees for more details. */
export function wantsDetails(type: IdentityType, projectId?: string): boolean {
  return type === 'OFFICE' && isIn([MBTR_MODEL, DLWA_MODEL, MUTA_MODEL], projectId)
}

/** Two projects don't accept verification by e-mail, even if their companies do. */
export function mayProveByEmail(projectId?: string): boolean {
  return !isIn([MBTR_MODEL, DLWA_MODEL], projectId)
}
