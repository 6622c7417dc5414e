import { expect, test } from 'vitest'
import type { CardEntry, CmsPageSetting } from '@/apis/cms'
import { contentCard, menuGroups, type Situation } from './menu'

const home: Situation = {
  isOffice: false,
  isRelease: true,
  projectId: '100',
  hasPoints: false,
  hasAutoPoints: false,
  parkingSpaces: 0,
}

/** Returns "message | title …": the last part of each row's text key, with a bar between the groups. */
function menu(situation: Partial<Situation>): string {
  return menuGroups({ ...home, ...situation })
    .map((rows) => rows.map(({ title }) => title.split('.').at(-1)).join(' '))
    .join(' | ')
}

test.each<[name: string, situation: Partial<Situation>, expected: string]>([
  [
    'a home',
    {},
    'message | title questionnaireMy account visitorCredentials agreeApp parkingSpace privacy feedback | setup',
  ],
  [
    'a member at a home with automatic points',
    { hasPoints: true, hasAutoPoints: true },
    'message | title questionnaireMy selfServicePoints pointsDetail account visitorCredentials agreeApp parkingSpace privacy feedback | setup',
  ],
  [
    'an office, which has the rest in its content card',
    { isOffice: true, hasPoints: true, hasAutoPoints: true, parkingSpaces: 2 },
    'title account agreeApp privacy feedback | setup',
  ],
  [
    'the project with space orders, before its release',
    { isOffice: true, projectId: 'TIRVAL', isRelease: false },
    'title account agreeApp spaceOrderZephraH5 privacy feedback | setup | DEV TOOLS',
  ],
])('the menu of %s', (_, situation, expected) => expect(menu(situation)).toBe(expected))

test('the parking row depends on whether the user has spaces, and the rows below keep their numbers in reports', () => {
  const [without, having] = [0, 3].map((parkingSpaces) => menuGroups({ ...home, parkingSpaces }).flat())
  const rowOf = (rows = without) => rows?.find(({ title }) => title === 'pages.account.parkingSpace')
  expect(rowOf(without)?.page).toBe('property-fee/bind-parking-space')
  expect(rowOf(having)?.page).toBe('property-fee/parking-space')
  expect(without?.at(-1)?.index).toBe(having?.at(-1)?.index)
})

test("the content card leaves out what the user can't open", () => {
  const entries = [
    '/pages/points/points-detail',
    '/pages/points/self-service-points',
    '/pages/webView/feedbackH5',
    '/pages/webView/feedbackH5?page=list',
  ].map((link) => ({ linkInfo: { link } }) as CardEntry)
  const pages = [{ cards: [{ type: 'my', data: { funcs: entries } }] }] as unknown as CmsPageSetting[]
  const linksFor = (hasPoints: boolean, hasAutoPoints: boolean) =>
    contentCard(pages, { hasPoints, hasAutoPoints }).funcs.map(({ linkInfo }) => linkInfo.link)

  expect(linksFor(true, false)).toEqual([
    '/pages/points/points-detail',
    '/pages/webView/feedbackH5?page=list',
  ])
  expect(linksFor(false, true)).toEqual([
    '/pages/points/self-service-points',
    '/pages/webView/feedbackH5?page=list',
  ])
  expect(contentCard([], home)).toEqual({ balls: [], funcs: [] })
})
