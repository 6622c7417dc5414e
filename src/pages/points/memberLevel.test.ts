import { expect, test } from 'vitest'
import { levelOf } from './memberLevel'

test.each([
  ['G2', 4, 'WUX', 1, 'lv_attainSilber'],
  ['G2', 4, 'WUX', 0, 'lv_golden'],
  ['G2', 4, '100', 1, 'lv_golden'],
  ['G1', 3, '100', 0, 'lv_platinum'],
  ['G9', 3, '100', 1, undefined],
  ['G1', 0, '100', 0, undefined],
])(
  'grade %s of %i in project %s with the status %i has the badge %s',
  (grade, count, projectId, upGradationStatus, badge) => {
    const grades = ['G1', 'G2', 'G3', 'G4'].slice(0, count)
    const level = levelOf({ grade, grades, gradeName: 'Gold', upGradationStatus }, projectId)
    expect(/lv_\w+/.exec(level?.badge ?? '')?.[0]).toBe(badge)
    expect(level?.name).toBe(badge && 'Gold')
  },
)
