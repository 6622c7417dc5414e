import { expect, test } from 'vitest'
import { loadingScene } from './loadingScene'

test.each([
  ['OFFICE', 1.9, '#064C8A', { nm: 'Office- Loading Animation', h: 1663 }],
  ['PARKING', 1.89, '#064C8A', { nm: 'Office- Loading Animation', h: 1373 }],
  ['APARTMENT', 2.2, '#C77034', { nm: 'Apartment-Loading Animation', h: 1663 }],
  ['RESIDENCE', 1.5, '#C77034', { nm: 'Residential', h: 1373 }],
])(
  'the format %s has a colour, and an animation for screens %d times as high as wide',
  (format, ratio, color, animation) => {
    expect(loadingScene(format, ratio)).toMatchObject({ color, animation })
  },
)

test.each(['RETAIL', 'HOTEL', ''])('the format "%s" has no animation', (format) => {
  expect(loadingScene(format, 2)).toEqual({ color: '#000000' })
})
