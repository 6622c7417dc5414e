import { expect, test } from 'vitest'
import { airQuality, skyOf } from './weather'

test.each([
  ['/weather/00.png', 'night', 'w00n'],
  ['00.png', 'afternoon', 'w00d'],
  ['02.png', 'night', 'w02'],
  ['https://weather.example/21.big.png', 'morning', 'w08'],
  ['33', 'morning', 'w14'],
  ['99.png', 'morning', undefined],
  ['', 'morning', undefined],
] as const)('%s at %s has the picture %s', (picture, period, icon) => {
  expect(skyOf(picture, period).icon).toBe(icon)
})

test.each([
  [0, '-'],
  [35, '优'],
  [35.5, '良'],
  ['250', '重度'],
  [251, '严重'],
  ['?', ''],
])('a PM2.5 value of %s is called "%s"', (pm25, word) => expect(airQuality(pm25 as number)).toBe(word))
