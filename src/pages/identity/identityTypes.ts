import type { Format, ThemeName } from '@/environment/formats'
import { DLWA_MODEL, MBTR_MODEL, MUTA_MODEL } from '@/environment/projects'
import { useThemeStore } from '@/store/theme'

/** What somebody can be at a place: employee of a company or a shop, or resident. */
export type IdentityType = Exclude<Format, 'PARKING'>

export const IDENTITY_TYPES: readonly IdentityType[] = ['OFFICE', 'RESIDENCE', 'APARTMENT', 'RETAIL']

export const isIdentityType = (text = ''): text is IdentityType =>
  (IDENTITY_TYPES as readonly string[]).includes(text)

export const isAtWork = (type: string): type is 'OFFICE' | 'RETAIL' => type === 'OFFICE' || type === 'RETAIL'

/** The class that dresses a page in the colours of an identity, whatever site is current. Zephra keeps its own. */
export function themeOf(type: string): `theme-${ThemeName}` | '' {
  if (useThemeStore().themeName === 'zephra') return 'theme-zephra'
  return isIdentityType(type) ? `theme-${type.toLowerCase() as Lowercase<IdentityType>}` : ''
}

const isIn = (models: readonly (readonly string[])[], projectId = '') =>
  models.some((model) => model.includes(projectId))

/** Three projects want to know more of the people in their offices. */
export function wantsDetails(type: IdentityType, projectId?: string): boolean {
  return type === 'OFFICE' && isIn([MBTR_MODEL, DLWA_MODEL, MUTA_MODEL], projectId)
}

/** Two projects prove nobody by e-mail, whatever their companies would do. */
export function mayProveByEmail(projectId?: string): boolean {
  return !isIn([MBTR_MODEL, DLWA_MODEL], projectId)
}
