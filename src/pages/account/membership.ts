import type { VIPIntegral } from '@/apis/profile'
import type { ThemeName } from '@/environment/formats'
import { levelBadgeMap } from '@/static/levelBadges'
import { pictureOrNone } from '@/static/pictureMap'

const LEVELS = ['silber', 'golden', 'platinum']
/** A scheme with four grades has an extra one after the first. */
const FOUR_LEVELS = ['silber', 'attainSilber', 'golden', 'platinum']

export interface Level {
  name: string
  /** Missing for grades without a picture. */
  badge?: string
}

/** Returns undefined if the scheme doesn't know the member's grade. */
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
