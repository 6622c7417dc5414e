import type { VIPIntegral } from '@/apis/profile'
import { levelBadgeMap } from '@/static/levelBadges'
import { pictureOrNone } from '@/static/pictureMap'

const LEVELS = ['silber', 'golden', 'platinum']
/** One project has an extra grade after the first. */
const FOUR_LEVELS = ['silber', 'attainSilber', 'golden', 'platinum']
const PROJECT_OF_FOUR = 'WUX'

type Membership = Pick<VIPIntegral, 'grade' | 'grades' | 'gradeName' | 'upGradationStatus'>

/** Returns the texts of the member card for a grade; undefined if the scheme doesn't know it. */
export function levelOf(
  { grade, grades, gradeName, upGradationStatus }: Membership,
  projectId: string,
): { name: string; badge?: string } | undefined {
  // The service sometimes sends numbers as texts.
  const isAtTop = String(upGradationStatus) === '0'
  const position = isAtTop ? 2 : grades.indexOf(grade)
  if (grades.length === 0 || position < 0) return undefined
  const levels = grades.length === 4 && projectId === PROJECT_OF_FOUR ? FOUR_LEVELS : LEVELS
  return { name: gradeName, badge: pictureOrNone(levelBadgeMap, `./lv_${levels[position]}.svg`) }
}
