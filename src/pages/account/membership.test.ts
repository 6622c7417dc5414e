import { expect, test } from 'vitest'
import type { ThemeName } from '@/environment/formats'
import { levelOf } from './membership'

test.each<[grade: string, schemeSize: number, theme: ThemeName, picture: string | undefined]>([
  ['G2', 3, 'office', 'lv_golden'],
  ['G2', 4, 'office', 'lv_attainSilber'],
  ['G4', 4, 'zephra', 'lv_zephra_platinum'],
  ['G5', 5, 'office', undefined],
])('grade %s of %i in the theme %s', (grade, schemeSize, theme, picture) => {
  const grades = ['G1', 'G2', 'G3', 'G4', 'G5'].slice(0, schemeSize)
  const level = levelOf({ grade, grades, gradeName: 'Gold' }, theme)
  expect(level?.name).toBe('Gold')
  expect(/lv_\w+/.exec(level?.badge ?? '')?.[0]).toBe(picture)
})

test('an unknown grade has no level', () => {
  expect(levelOf({ grade: 'G9', grades: ['G1', 'G2'], gradeName: 'Gold' }, 'office')).toBeUndefined()
})
