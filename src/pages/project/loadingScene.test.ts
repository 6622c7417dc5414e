import { expect, test } from 'vitest'
import { loadingScene } from './loadingScene'

test.each([
  ['OFFICE', 1.9, '#064C8A', { nm: 'Office- Loading Animation', h: 1663 }],
  ['PARKING', 1.89, '#064C8A', { nm: 'Office- Loading Animation', h: 1373 }],
  ['APARTMENT', 2.2, '#C77034', { nm: 'Apartment-Loading Animation', h: 1663 }],
  ['RESIDENCE', 1.5, '#C77034', { nm: 'Residential', h: 1373 }],
])('%s on a screen of %d plays its own animation on its colour', (format, ratio, color, animation) => {
  expect(loadingScene(format, ratio)).toMatchObject({ color, animation })
})

test.each(['RETAIL', 'HOTEL', ''])('"%s" has nothing to play', (format) => {
  expect(loadingScene(format, 2)).toEqual({ color: '#000000' })
})
