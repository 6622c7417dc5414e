import type { CityEntry } from '@/apis/hiveView'
import type { VIPIntegral } from '@/apis/profile'
import type { Format, ThemeName } from '@/environment/formats'
import { levelBadgeMap } from '@/static/levelBadges'
import { pictureOrNone } from '@/static/pictureMap'
import type { CustomerIdentity } from '@/store/records'

/** The mall of the site's project in the same city, where its members earn and spend points. */
export function mallOf(cities: readonly CityEntry[], siteId: string | undefined): string | undefined {
  for (const { lbs: sites = [] } of cities) {
    const site = sites.find(({ id }) => id === siteId)
    if (site) {
      return sites.find(({ projectId, format }) => projectId === site.projectId && format === 'RETAIL')?.id
    }
  }
  return undefined
}

const LEVELS = ['silber', 'golden', 'platinum']
/** A scheme of four grades has one more after the first. */
const FOUR_LEVELS = ['silber', 'attainSilber', 'golden', 'platinum']

export interface Level {
  name: string
  /** Absent for a grade beyond those that have a picture. */
  badge?: string
}

/** A member whose grade the scheme doesn't know has no level. */
export function levelOf(
  { grade, grades, gradeName }: Pick<VIPIntegral, 'grade' | 'grades' | 'gradeName'>,
  theme: ThemeName,
): Level | undefined {
  const position = grades.indexOf(grade)
  if (position < 0 || !gradeName) return undefined
  const picture = (grades.length === 4 ? FOUR_LEVELS : LEVELS)[position]
  const prefix = theme === 'zephra' ? 'lv_zephra_' : 'lv_'
  return { name: gradeName, badge: pictureOrNone(levelBadgeMap, `./${prefix}${picture}.svg`) }
}

const HOMES: readonly Format[] = ['APARTMENT', 'RESIDENCE']

/** The formats in which the user has a verified identity: the office first, homes last. */
export function verifiedFormats(
  identities: readonly Pick<CustomerIdentity, 'status' | 'auditType'>[],
): Format[] {
  const rank = (format: Format) => (format === 'OFFICE' ? 0 : HOMES.includes(format) ? 2 : 1)
  const verified = identities.filter(({ status }) => status === 2).map(({ auditType }) => auditType)
  return [...new Set(verified)].sort((one, other) => rank(one) - rank(other))
}
