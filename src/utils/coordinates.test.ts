import { expect, test } from 'vitest'
import { wgs84ToGcj02 } from './coordinates'

test.each([
  ['Shanghai', [31.1774276, 121.5272106], [31.17530398, 121.53154186]],
  ['Shenzhen', [22.543847, 113.912316], [22.54079613, 113.91717648]],
  ['Beijing', [39.911954, 116.377817], [39.91334546, 116.38404722]],
  ['Paris', [48.8584, 2.2945], [48.8584, 2.2945]],
] as const)('a position in %s', (_, [latitude, longitude], [mapLatitude, mapLongitude]) => {
  const converted = wgs84ToGcj02({ latitude, longitude })
  expect(converted.latitude).toBeCloseTo(mapLatitude, 6)
  expect(converted.longitude).toBeCloseTo(mapLongitude, 6)
})
