/*
 * Runs the API clients on top of the real request layer and replaces only the HTTP call below it
 * and the monitoring. Before each test the HTTP stub gets a successful empty reply and a user
 * session starts; a test then changes the reply, the session or the store before it calls a
 * client. Some tests look at the request that reached the stub, others at what the client made of
 * the reply. The last ones check helpers for events, which need no request.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { POINTS_SITES } from '@/environment/settings'
import { http } from '@/platform/http'
import '@/store'
import { useAppStore } from '@/store/app'
import {
  getHomePageSettingAPI,
  getResourceMaterialInfo,
  updateCardPositionId,
  type CmsCard,
  type CmsPageSetting,
} from './cms'
import { dropTokens, startSession } from './config/tokens'
import { saveQuestionnaire } from './flexibleSpace'
import { getBrandDetailV2 } from './hiveView'
import { getAnnouncementsApi, getNoticeDetailApi, hasUnread } from './messageCenter'
import {
  addAuthPoint,
  getDefaultLbs,
  getVIPIntegral,
  updateDefaultLbs,
  updateUserMes,
  type IdentityRequest,
} from './profile'
import { getRobotSignWithBuildingIds } from './robot'

vi.mock('@/platform/http', () => ({ http: vi.fn() }))
vi.mock('@/environment/monitoring', () => ({ monitoring: { getConfig: () => ({}), setConfig() {} } }))

/**
 * Sets the whole HTTP body, so a test can also send one without the `code` and `data` envelope. It
 * stays in force until the next call.
 */
const answer = (data: unknown) =>
  vi.mocked(http).mockResolvedValue({ statusCode: 200, header: {}, data: data as never })

// Tests for guests must therefore call `dropTokens` themselves.
beforeEach(() => {
  answer({ code: '000000', data: null })
  startSession({ access_token: 'a', refresh_token: 'r' }, 'USER')
})

const user = { avatar: 'a.png', realName: '林予安', gender: 2, name: '予安' } as const
const identity = { companyNumber: 't-1' } as IdentityRequest
const atRobots = { projectId: '1', supplier: '' } as const

// Each row holds the end of the test's name, the call, and the part of the request that matters.
// Fields that a row doesn't list, such as the method, aren't compared.
test.each([
  [
    'an emptied field of the profile as null',
    () => updateUserMes({ ...user, birthDate: '', email: '' }),
    { method: 'PUT', data: { ...user, birthDate: null, email: null } },
  ],
  [
    'a new identity',
    () => addAuthPoint(identity, ''),
    { method: 'POST', url: expect.stringMatching(/identities$/) },
  ],
  [
    'a renewed identity',
    () => addAuthPoint(identity, '7'),
    { method: 'PUT', url: expect.stringMatching(/identities\/7$/) },
  ],
  [
    "no field for agreements that aren't needed",
    () => getBrandDetailV2({ brandId: '1', needProtocolAndPrivacyPolicy: false }),
    { data: { brandId: '1' } },
  ],
  ['only the id that a notice has', () => getNoticeDetailApi('', '7'), { data: { noticeId: '7' } }],
  [
    'no field for buildings if there are none',
    () => getRobotSignWithBuildingIds({ ...atRobots, buildingIds: [] }),
    { data: atRobots },
  ],
  [
    'the id of a question as a number',
    () => saveQuestionnaire({ mobile: '', orderNo: '1', questionnaireList: [{ questionId: '7' } as never] }),
    { data: { mobile: '', orderNo: '1', questionnaireList: [{ questionId: 7 }] } },
  ],
  [
    'several buildings in one field',
    () => getRobotSignWithBuildingIds({ ...atRobots, buildingIds: ['a', 'b'] }),
    { data: { ...atRobots, buildingIds: 'a,b' } },
  ],
])('%s is sent', async (_, call, request) => {
  // Only the request is checked. The mocked response has no data.
  await call().catch(() => undefined)
  expect(vi.mocked(http).mock.calls[0]![0]).toEqual(expect.objectContaining(request))
})

test.each([
  ['RESIDENCE', 'APARTMENT'],
  ['OFFICE', 'MARKET_OFFICE'],
] as const)('announcements of the current site, %s', async (format, businessType) => {
  // The client takes the site from the store, not from its arguments, so the store has to be
  // filled before the call.
  Object.assign(useAppStore().lbsDefault, { id: '1201', projectId: '120', format })
  const query = { page: 0, size: 100 }
  await getAnnouncementsApi(query)
  expect(vi.mocked(http).mock.calls[0]![0].data).toEqual({
    ...query,
    businessType,
    projectId: '120',
    lbsId: '1201',
  })
  // The caller's query must stay unchanged, because the client adds the site's fields to what it
  // sends.
  expect(query).toEqual({ page: 0, size: 100 })
})

test("a signed-out user has no default site, and the service isn't asked", async () => {
  dropTokens()
  await expect(getDefaultLbs()).rejects.toBeUndefined()
  expect(http).not.toHaveBeenCalled()
})

// Relies on the reply from `beforeEach`, whose `data` is null.
test('if the service returns no default site, the request rejects', async () => {
  await expect(getDefaultLbs()).rejects.toBeUndefined()
})

test('guests may only save sites of the points model', async () => {
  dropTokens()
  expect(await updateDefaultLbs(POINTS_SITES.dev[0]!.lbsId)).toBe(true)
  expect(await updateDefaultLbs('1001')).toBe(false)
})

test.each([
  [0, false],
  [3, true],
])('the dot for %i unread messages is shown: %s', async (totalUnreadNum, expected) => {
  answer({ code: '000000', data: { totalUnreadNum } })
  expect(await hasUnread()).toBe(expected)
})

// A member's record comes without an envelope and gains an empty `grades` list. Both other bodies
// must give null rather than an error.
test.each([
  ['the bare record', { vipcode: 'VIP1' }, expect.objectContaining({ vipcode: 'VIP1', grades: [] })],
  ['empty data', { data: 0, message: '不是会员' }, null],
  ['an empty envelope', { code: '000000', data: null }, null],
])('%s shows whether the user is a member', async (_, body, member) => {
  answer(body)
  expect(await getVIPIntegral()).toEqual(member)
})

/**
 * The cast allows cards that are incomplete or have an unknown type, as the service may send them.
 */
const card = (type: string, data: unknown) => ({ type, data }) as CmsCard

// The three `empty` cards are dropped for lack of content. Of the `sent` ones, "balls" without
// data stays with an empty list, the banner loses its slide without a picture but keeps the other,
// and "BRAND_NEW" is dropped as unknown. Empty cards are only removed if the reply's `pageType` is
// "homePage", with a capital P, unlike in the query.
test("cards and pictures of the home page that can't be shown are left out", async () => {
  const empty = [card('popup', []), card('carousel', { images: [] }), card('banner', { images: [] })]
  const photo = { image: { url: 'photo.png' } }
  const full = [card('header', { mode: 'default' }), card('balls', []), card('banner', { images: [photo] })]
  const sent = [card('balls', undefined), card('banner', { images: [{}, photo] }), card('BRAND_NEW', {})]
  answer([{ pageType: 'homePage', cards: [...empty, full[0], ...sent] }])
  const pages = await getHomePageSettingAPI({ lbsId: '1', pageType: 'homepage' })
  expect(pages[0]?.cards).toEqual(full)
})

// Eleven cards cover the step from "09" to "10". The numbers are written into the cards
// themselves, so the same `pages` are read afterwards.
test('cards are numbered with two digits', () => {
  const pages: CmsPageSetting[] = [
    { pageType: '', cards: Array.from({ length: 11 }, () => card('balls', [])) },
  ]
  updateCardPositionId(pages)
  expect(pages[0]?.cards?.map(({ positionId }) => positionId)).toEqual(
    '01 02 03 04 05 06 07 08 09 10 11'.split(' '),
  )
})

const ID = 'a'.repeat(32)

// An id counts only if 32 characters other than "&" follow "id=". In the first row "short" ends
// too early, so the search goes on and matches the end of "x_id=". In the second, 31 characters
// aren't enough. A detail page's link is the id itself, even as a number, and "custom" links
// aren't tracked, whatever id they contain.
test.each([
  ['coupon', `/p?id=short&x_id=${ID}&y=1`, 'coupon', ID],
  ['coupon', `/p?id=${ID.slice(1)}&y=1`, 'coupon', ''],
  ['detailPage', 12, 'detailpage', '12'],
  ['custom', `/p?id=${ID}`, '', ''],
])('a link to %s %s', (linkType, link, type, id) => {
  expect(getResourceMaterialInfo({ linkType, link })).toEqual({
    resource_material_type: type,
    resource_material_id: id,
  })
})
