import { expect, test } from 'vitest'
import type { ApplicationConfiguration } from '@/store/records'
import { mergeConfigurations } from './siteFeatures'

test.each<[what: string, ApplicationConfiguration[], autoPoints: boolean, merged: ApplicationConfiguration]>([
  [
    'one building with a feature is enough',
    [{ coupon: false }, { coupon: true }],
    true,
    { coupon: true, autoPointsSwitch: true },
  ],
  [
    '"MBTR" wins',
    [{ accessForm: 'A' }, { accessForm: 'MBTR' }, { accessForm: 'B' }],
    false,
    { accessForm: 'MBTR' },
  ],
  [
    'otherwise, the first text counts',
    [{ accessForm: '' }, { accessForm: 'A' }, { accessForm: 'B' }],
    false,
    { accessForm: 'A' },
  ],
  [
    'green points need recycling in the same building',
    [{ enableGreenIntegral: true }, { robotRecoverySwitch: true }],
    false,
    { enableGreenIntegral: false, robotRecoverySwitch: true },
  ],
  ['a service decides on automatic points', [{ autoPointsSwitch: true }], false, { autoPointsSwitch: false }],
])('features of a site: %s', (_, configurations, autoPoints, merged) => {
  expect(mergeConfigurations(configurations, autoPoints)).toMatchObject(merged)
})
