import { expect, test } from 'vitest'
import { featureAt } from './features'

test.each([
  ['/pages/package-profile/locker/locker', 'locker'],
  ['/pages/webView/couponH5?url=/pages/coupon/index', 'coupon'],
  ['/pages/webView/couponH5', undefined],
  ['/pages/robot/index?type=recovery', 'robotRecovery'],
  ['https://elsewhere.example/', undefined],
])('%s leads to the feature %s', (address, feature) => {
  expect(featureAt(address)).toBe(feature)
})
