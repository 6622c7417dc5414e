import type { VIPIntegral } from '@/apis/profile'
import { levelBadgeMap } from '@/static/levelBadges'
import { pictureOrNone } from '@/static/pictureMap'

const LEVELS = ['silber', 'golden', 'platinum']
/** One project has one more after the first. */
const FOUR_LEVELS = ['silber', 'attainSilber', 'golden', 'platinum']
const PROJECT_OF_FOUR = 'WUX'

type Membership = Pick<VIPIntegral, 'grade' | 'grades' | 'gradeName' | 'upGradationStatus'>

/** What the member card says of a member's grade. Nothing of one that the scheme doesn't know. */
export function levelOf(
  { grade, grades, gradeName, upGradationStatus }: Membership,
  projectId: string,
): { name: string; badge?: string } | undefined {
  // The service writes numbers as texts at times.
  const isAtTop = String(upGradationStatus) === '0'
  const position = isAtTop ? 2 : grades.indexOf(grade)
  if (grades.length === 0 || position < 0) return undefined
  const levels = grades.length === 4 && projectId === PROJECT_OF_FOUR ? FOUR_LEVELS : LEVELS
  return { name: gradeName, badge: pictureOrNone(levelBadgeMap, `./lv_${levels[position]}.svg`) }
}
