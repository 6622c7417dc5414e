import { expect, test } from 'vitest'
import type { CardEntry } from '@/apis/cms'
import { inColumns, shownBalls } from './balls'

const ball = (link: string, stationType = 'inner') =>
  ({
    name: '球',
    nameEn: '',
    icon: { url: '' },
    linkInfo: { linkType: 'custom', link, stationType },
  }) as CardEntry

const LOCKER = '/pages/package-profile/locker/locker'

test.each<[what: string, entry: CardEntry, shown: string | undefined]>([
  ['a feature of the app', ball(LOCKER), 'locker'],
  ['a robot service', ball('/pages/robot/index?type=recovery'), 'robotRecovery'],
  ['the same page as an ordinary link', ball(LOCKER, ''), 'link'],
  ['a feature without its fixed fields', ball('/pages/webView/couponH5'), 'link'],
  ['parking that the site switched off', ball('/pages/package-parking/service'), undefined],
  ['a page that is gone', ball('/pages/package-community/activity'), undefined],
  ['a feature that is opened elsewhere', ball('/pages/webView/specialOfferH5'), undefined],
])('%s is shown as: %s', (_, entry, shown) => {
  const [first] = shownBalls([entry], { rentCarSwitch: false, flexibleSpaceSwitch: true }, 'zh')
  expect(first && (first.feature ?? 'link')).toBe(shown)
})

test('in English, balls have no Chinese name', () => {
  expect(shownBalls([ball(LOCKER)], {}, 'en')[0]?.name).toBe('')
})

test.each([
  [9, '15 26 37 48 9'],
  [11, '15 26 37 48 910 11'],
])('%i balls are in these columns: %s', (count, columns) => {
  const balls = Array.from({ length: count }, (_, index) => index + 1)
  expect(
    inColumns(balls)
      .map((column) => column.join(''))
      .join(' '),
  ).toBe(columns)
})
