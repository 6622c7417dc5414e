import { createPinia, getActivePinia, setActivePinia } from 'pinia'
import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { toRaw } from 'vue'
import { Abandoned } from '@/apis/config/failures'
import * as hiveView from '@/apis/hiveView'
import type { BuildingDetail, LbsDetail } from '@/apis/hiveView'
import { getParkingList, type ParkingSpace } from '@/apis/parkingSlot'
import { tevGetAutoPointsEntryVerify } from '@/apis/points'
import * as profile from '@/apis/profile'
import { EventBus } from '@/platform/events'
import { showToast } from '@/platform/messages'
import {
  navigateBack,
  pageStack,
  pushPage,
  relaunch,
  setAppInFront,
  showTab,
  startPages,
  topPage,
} from '@/platform/pages'
import { useAppStore } from '@/store/app'
import type { Brand } from '@/store/records'
import { useThemeStore } from '@/store/theme'
import {
  activateLinkedSite,
  activateSite,
  changeLbsAfterLogin,
  enterLinkedSite,
  initLbs,
  keepSitesOfPages,
  returnToSavedSite,
  siteSettled,
  stayOfVisit,
  type Stay,
  visitLinkedSite,
} from './currentSite'
import { restoreSite } from './savedSite'

vi.mock('@/apis/hiveView')
vi.mock('@/apis/parkingSlot')
vi.mock('@/apis/points')
vi.mock('@/apis/profile')
vi.mock('@/platform/messages')
vi.mock('../reports/tracking')

const site = (id: string, format: string) =>
  ({
    lbs: { id, name: `site ${id}`, projectId: `p${id}`, format, enable: 'ENABLE', brand: { id: `b${id}` } },
    city: { name: `city ${id}` },
    project: { id: 'p', name: `project ${id}` },
    buildings: [{ id: `h${id}` }],
  }) as unknown as LbsDetail

const save = (id: string) => localStorage.setItem('DEFAULT_LBS_ID', JSON.stringify(id))
const saved = (key: string) => JSON.parse(localStorage.getItem(key) ?? 'null') as unknown

const store = () => useAppStore()

/** What the store contains when all data of a site is loaded. */
const wholeSite = (id: string) => ({
  lbsId: id,
  lbsName: `site ${id}`,
  brandId: `b${id}`,
  brandDefault: { id: `b${id}` },
  currentLbsBuildings: [{ id: `h${id}` }],
})

/** The page on top opens the site in its link. */
const openLink = (id?: string, stay?: Stay) => activateLinkedSite(topPage.value!, id, stay)
const enterLink = (id?: string, stay?: Stay) => enterLinkedSite(topPage.value!, id, stay)

beforeAll(async () => {
  setActivePinia(createPinia())
  keepSitesOfPages()
  const load = async () => {
    await siteSettled()
    return {}
  }
  const tabs = ['home', 'code'].map((path) => ({ path, title: '', tab: true }))
  const pages = [...tabs, ...['orders', 'other'].map((path) => ({ path, title: '' }))]
  const ignore = () => {}
  await startPages({
    pages,
    entry: '/orders',
    load,
    broken: {},
    onNotFound: ignore,
    onLoadFailed: async () => ignore,
  })
})

beforeEach(async () => {
  localStorage.clear()
  setActivePinia(createPinia())
  await relaunch('/orders')
  const sites = [site('1', 'OFFICE'), site('2', 'RESIDENCE'), site('3', 'OFFICE'), site('3001', 'RETAIL')]
  vi.mocked(hiveView.getLbsDetailAPI).mockImplementation(async (query) =>
    sites.filter(({ lbs }) => 'lbsId' in query && lbs.id === query.lbsId),
  )
  vi.mocked(hiveView.getBrandDetailV2).mockImplementation(async ({ brandId }) => [
    { brand: { id: brandId } as Brand },
  ])
  vi.mocked(hiveView.getLbsListByProjectId).mockImplementation(async ({ projectId }) =>
    sites.filter(({ lbs }) => lbs.projectId === projectId),
  )
  vi.mocked(hiveView.getBuildingDataByIds).mockImplementation(async ({ buildingIds }) => [
    {
      building: { id: buildingIds[0] },
      applicationConfiguration: { accessPermitSwitch: buildingIds[0] === 'h1' },
    } as BuildingDetail,
  ])
  vi.mocked(tevGetAutoPointsEntryVerify).mockRejectedValue(new Error())
  vi.mocked(profile.getDefaultLbs).mockRejectedValue(undefined)
  vi.mocked(profile.updateDefaultLbs).mockResolvedValue(true)
})

test('of two sites that are chosen quickly, only the last one opens', async () => {
  let answerFirst = () => {}
  vi.mocked(hiveView.getBrandDetailV2).mockImplementationOnce(
    () => new Promise((resolve) => (answerFirst = () => resolve([{ brand: { id: 'b1' } as Brand }]))),
  )
  const first = activateSite('1', 'chosen')
  await vi.waitFor(() => expect(hiveView.getBrandDetailV2).toHaveBeenCalled())
  expect(await activateSite('2', 'chosen')).toEqual([undefined, true])
  answerFirst()
  expect(await first).toEqual([undefined, true])

  expect(store()).toMatchObject({
    ...wholeSite('2'),
    currentFormat: 'residence',
    applicationConfiguration: { accessPermitSwitch: false },
  })
  expect(useThemeStore().themeName).toBe('residence')
  expect(saved('DEFAULT_LBS_ID')).toBe('2')
  expect(saved('DEFAULT_LBS')).toMatchObject({ lbs: { id: '2' } })
  expect(saved('DEFAULT_LBS')).not.toHaveProperty('buildings')
  expect(saved('ACCESS_FORM')).toBeNull()
})

test.each([
  ['details', hiveView.getLbsDetailAPI],
  ['brand', hiveView.getBrandDetailV2],
  ['buildings', hiveView.getBuildingDataByIds],
])("if the %s of a site can't be loaded, the current site stays", async (_, service) => {
  save('1')
  await initLbs()
  vi.mocked(service).mockRejectedValueOnce({ message: '没有网络' })
  expect(await openLink('2')).toEqual([{ message: '没有网络' }, false])
  expect(store()).toMatchObject(wholeSite('1'))
  expect(saved('DEFAULT_LBS_ID')).toBe('1')
  expect(saved('DEFAULT_LBS')).toMatchObject({ lbs: { id: '1' } })
  expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: '没有网络' })
})

test('a site with an unknown brand fails with a message, and a building without an id is ignored', async () => {
  vi.mocked(hiveView.getBrandDetailV2).mockResolvedValueOnce([])
  expect(await activateSite('1')).toEqual([expect.any(Error), false])
  expect(showToast).toHaveBeenCalledOnce()
  const [found] = await hiveView.getLbsDetailAPI({ lbsId: '1', needCity: 1 })
  const withEmpty = { ...found!, buildings: [{ id: '' } as never, ...found!.buildings] }
  vi.mocked(hiveView.getLbsDetailAPI).mockResolvedValueOnce([withEmpty])
  expect(await activateSite('1')).toEqual([undefined, true])
  expect(hiveView.getBuildingDataByIds).toHaveBeenLastCalledWith({ buildingIds: ['h1'], onlyBuilding: '0' })
})

test('a link without a site, with the current one or an unknown one changes nothing', async () => {
  save('1')
  await initLbs()
  vi.clearAllMocks()
  for (const id of [undefined, '', 'undefined', '1', 'unknown']) await openLink(id)
  expect(store()).toMatchObject(wholeSite('1'))
  expect(hiveView.getLbsDetailAPI).toHaveBeenCalledExactlyOnceWith({ lbsId: 'unknown', needCity: 1 })
})

test('a page only opens at the site in its link', async () => {
  save('1')
  await initLbs()
  vi.mocked(hiveView.getLbsDetailAPI).mockRejectedValueOnce({ message: '没有网络' })
  await expect(enterLink('2')).rejects.toEqual({ message: '没有网络' })

  const first = enterLink('2')
  const second = enterLink('1')
  await expect(first).rejects.toThrow()
  await second
  expect(store()).toMatchObject(wholeSite('1'))

  // The user retries on the first page.
  await enterLink('2')
  expect(store()).toMatchObject(wholeSite('2'))
  for (const id of [undefined, 'undefined', 'unknown']) await enterLink(id)
})

test.each([
  ['a link to a mall', () => openLink('3001'), '3001', '3001'],
  ['a link that has opened the app', () => openLink('2', 'visited'), '2', '2'],
  ['a visit', () => openLink('2', stayOfVisit('2')), '2', '2'],
  ['a page that needs any site', () => activateSite('2', 'borrowed'), '2', '1'],
])("%s doesn't change the stored site", async (_, visit, visited, shownAgain) => {
  save('1')
  await initLbs()
  await visit()
  expect(store()).toMatchObject(wholeSite(visited))
  expect(saved('DEFAULT_LBS_ID')).toBe('1')
  expect(saved('DEFAULT_LBS')).toMatchObject({ lbs: { id: '1' } })
  // The next start can still show the pass code before the gateway responds.
  expect(saved('ACCESS_FORM')).not.toBeNull()

  await initLbs()
  expect(store()).toMatchObject(wholeSite(shownAgain))
})

test("the start waits for the site in a link, and opens the stored one if the link's site is unknown", async () => {
  save('1')
  void openLink('2', 'visited')
  await initLbs()
  expect(store()).toMatchObject(wholeSite('2'))
  void openLink('unknown', 'visited')
  await initLbs()
  expect(store()).toMatchObject(wholeSite('2'))

  setActivePinia(createPinia())
  void openLink('unknown', 'visited')
  await initLbs()
  expect(store()).toMatchObject(wholeSite('1'))

  // When the app starts, it reads the link right after this call.
  const start = initLbs()
  void openLink('2', 'visited')
  await start
  expect(store()).toMatchObject(wholeSite('2'))
})

test.each(['kept', 'visited'] as const)(
  "the default site doesn't replace one that a link opens during the request (%s)",
  async (stay) => {
    let tellDefault = () => {}
    const answer = new Promise<{ lbsId: string }>((resolve) => (tellDefault = () => resolve({ lbsId: '1' })))
    vi.mocked(profile.getDefaultLbs).mockReturnValueOnce(answer)
    const start = initLbs()
    await openLink('2', stay)
    tellDefault()
    expect((await start)[1]).toBe(true)
    expect(store()).toMatchObject(wholeSite('2'))
  },
)

test("the shortcut on the home screen leads back to the stored site, also while a link's site is loading", async () => {
  save('1')
  await initLbs()
  vi.mocked(hiveView.getLbsDetailAPI).mockClear()
  await returnToSavedSite()
  expect(hiveView.getLbsDetailAPI).not.toHaveBeenCalled()
  await openLink('3001')
  vi.mocked(hiveView.getLbsDetailAPI).mockClear()
  await returnToSavedSite()
  expect(store()).toMatchObject(wholeSite('1'))
  expect(hiveView.getLbsDetailAPI).not.toHaveBeenCalled()
  void openLink('3001')
  await returnToSavedSite()
  expect(store()).toMatchObject(wholeSite('1'))
})

test('a visited site is stored if the user has no other', async () => {
  await openLink('2', stayOfVisit('2'))
  expect(saved('DEFAULT_LBS_ID')).toBe('2')
})

test('the first site is shown as soon as its name is known, and pages open when all its data is loaded', async () => {
  let answer!: (brands: { brand: Brand }[]) => void
  vi.mocked(hiveView.getBrandDetailV2).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)))
  void activateSite('1')
  const open = vi.fn()
  const opened = siteSettled().then(open)
  await vi.waitFor(() => expect(store().lbsDefault.name).toBe('site 1'))
  expect(open).not.toHaveBeenCalled()
  const linked = vi.fn()
  void openLink('1').then(linked)
  await Promise.resolve()
  expect(linked).not.toHaveBeenCalled()
  answer([{ brand: { id: 'b1' } as Brand }])
  await opened
  expect(store()).toMatchObject(wholeSite('1'))
})

const refusal = { message: '服务繁忙' }

test.each<[what: string, spoil: () => unknown]>([
  ["its brand can't be loaded", () => vi.mocked(hiveView.getBrandDetailV2).mockRejectedValueOnce(refusal)],
  ['its brand is unknown', () => vi.mocked(hiveView.getBrandDetailV2).mockResolvedValueOnce([])],
  [
    "its buildings can't be loaded",
    () => vi.mocked(hiveView.getBuildingDataByIds).mockRejectedValueOnce(refusal),
  ],
  [
    'the record of a building is invalid',
    () =>
      vi
        .mocked(hiveView.getBuildingDataByIds)
        .mockResolvedValueOnce([{ applicationConfiguration: null } as never]),
  ],
  [
    'another site, chosen while it was loading, fails',
    async () => {
      vi.mocked(hiveView.getBrandDetailV2).mockReturnValueOnce(new Promise(() => {}))
      void activateSite('1')
      await vi.waitFor(() => expect(store().lbsName).toBe('site 1'))
      vi.mocked(hiveView.getLbsDetailAPI).mockRejectedValueOnce(refusal)
    },
  ],
])('nothing remains of the first site if %s, and another one can be chosen', async (_, spoil) => {
  const before = structuredClone(toRaw(store().$state))
  const colours = { ...useThemeStore().$state }
  await spoil()
  expect(await activateSite('2')).toEqual([expect.anything(), false])
  expect(store().$state).toEqual(before)
  expect(useThemeStore().$state).toEqual(colours)
  expect(saved('DEFAULT_LBS_ID')).toBeNull()
  expect(showToast).toHaveBeenCalledOnce()
  expect(await activateSite('1', 'chosen')).toEqual([undefined, true])
  expect(store()).toMatchObject(wholeSite('1'))
})

test('without a stored site that can be opened, the start changes nothing and shows no message', async () => {
  expect(await initLbs()).toEqual([undefined, false])
  save('3001')
  expect(await initLbs()).toEqual([undefined, false])
  expect(showToast).not.toHaveBeenCalled()
  expect(hiveView.getLbsDetailAPI).not.toHaveBeenCalled()
})

test('`onLbsHasBeenSelected` is sent when the store has the site, and `LBS_CHANGE` when it also has its features', async () => {
  const heard: unknown[] = []
  EventBus.once('onLbsHasBeenSelected', () => heard.push('chosen', store().lbsName))
  EventBus.once('LBS_CHANGE', (id) => heard.push(id, store().applicationConfiguration.accessPermitSwitch))
  await activateSite('1', 'chosen')
  expect(heard).toEqual(['chosen', 'site 1', '1', true])
})

test.each([
  ['stays where they have an identity', async () => [{ lbsId: '1', projectId: 'p1', status: 1 }], '1'],
  [
    "moves to the site of an identity in this site's project, despite a parking space here",
    async () => [{ lbsId: '2', projectId: 'p1', status: 2 }],
    '2',
  ],
  [
    'stays where they only have a parking space in the project',
    async () => [
      { lbsId: '2', projectId: 'p1', status: 2, isExpired: true },
      { lbsId: '3', projectId: 'p3', status: 2 },
    ],
    '1',
  ],
  [
    "moves to the site that the service has stored if their identities can't be loaded",
    () => Promise.reject(new Error()),
    '2',
  ],
] as const)('a user who signs in for a feature %s', async (_, identities, id) => {
  await activateSite('1')
  vi.mocked(profile.getAuthList).mockImplementation(identities as never)
  vi.mocked(getParkingList).mockResolvedValue([{ projectId: 'p1' }] as ParkingSpace[])
  await changeLbsAfterLogin('2', true)
  expect(store().lbsId).toBe(id)
})

test.each([
  ['a guest who signs in continues their visit', false, '2'],
  ['the visit of a user who signs out ends for the next one', true, '1'],
])('%s', async (_, signsOut, id) => {
  await activateSite('1')
  await openLink('2', 'visited')
  if (signsOut) store().forgetUser()
  await changeLbsAfterLogin('1', false)
  expect(store().lbsId).toBe(id)
})

test('a site that was chosen while signed out stays after the next sign-in', async () => {
  // The module remembers the choice until the app ends, so this test loads it again.
  vi.resetModules()
  const { activateSite, changeLbsAfterLogin } = await import('./currentSite')
  changeLbsAfterLogin('1', false)
  await vi.waitFor(() => expect(store().lbsName).toBe('site 1'))
  vi.mocked(profile.updateDefaultLbs).mockResolvedValue(false)
  await activateSite('2', 'chosen')
  changeLbsAfterLogin('1', false)
  expect(saved('DEFAULT_LBS_ID')).toBe('2')
  expect(store().lbsId).toBe('2')
})

describe('pages', () => {
  /** Opens a page at site 1. The returned list contains the current site each time the user returns to it. */
  async function openOrders(): Promise<string[]> {
    save('1')
    await initLbs()
    await relaunch('/orders')
    const sites: string[] = []
    pageStack()[0]!.on('show', () => sites.push(store().lbsId))
    return sites
  }

  test('return to their site at once, and the next start opens what it would have opened before', async () => {
    const sites = await openOrders()
    await pushPage('/other')
    await enterLink('2')
    expect(saved('DEFAULT_LBS_ID')).toBe('2')
    vi.clearAllMocks()
    await navigateBack()
    expect(sites).toEqual(['1'])
    expect(store()).toMatchObject(wholeSite('1'))
    expect(useThemeStore().themeName).toBe('office')
    expect(saved('DEFAULT_LBS')).toMatchObject({ lbs: { id: '1' } })
    expect(saved('ACCESS_FORM')).not.toBeNull()
    expect(hiveView.getLbsDetailAPI).not.toHaveBeenCalled()
  })

  test('only open a site while they are on top, or else when the user returns to them', async () => {
    const sites = await openOrders()
    const [orders] = pageStack()
    await pushPage('/other')
    vi.clearAllMocks()
    const opened = enterLinkedSite(orders!, '2')
    await vi.waitFor(() => expect(hiveView.getBuildingDataByIds).toHaveResolved())
    await new Promise((resolve) => setTimeout(resolve))
    expect(store()).toMatchObject(wholeSite('1'))
    await navigateBack()
    expect(sites).toEqual(['2'])
    await opened
    expect(saved('DEFAULT_LBS_ID')).toBe('2')
  })

  test('return to their site when the user goes back by several, also to the home', async () => {
    await openOrders()
    await showTab('/home')
    await pushPage('/orders')
    await pushPage('/other')
    await enterLink('2')
    await navigateBack(2)
    expect(store()).toMatchObject(wholeSite('1'))
  })

  test('share one site if they are tabs', async () => {
    await openOrders()
    await showTab('/home')
    await showTab('/code')
    await enterLink('2')
    await showTab('/home')
    expect(store()).toMatchObject(wholeSite('2'))
  })

  test('keep their site when a link opens the app, even if its page is already open and in use', async () => {
    const sites = await openOrders()
    void visitLinkedSite('2')
    await pushPage('/other')
    expect(store()).toMatchObject(wholeSite('2'))
    await navigateBack()
    expect(sites).toEqual(['1'])

    pageStack()[0]!.setUse(() => true)
    await visitLinkedSite('2')
    expect(store()).toMatchObject(wholeSite('1'))
  })

  test('stay at a site that they have opened while the app was in the background', async () => {
    const sites = await openOrders()
    setAppInFront(false)
    await openLink('2', 'visited')
    setAppInFront(true)
    expect(sites).toEqual(['2'])
  })

  test('return to the whole site, even if the start was still loading it when a link led elsewhere', async () => {
    save('1')
    localStorage.setItem('DEFAULT_LBS', JSON.stringify(site('1', 'OFFICE')))
    restoreSite()
    await relaunch('/orders')
    vi.mocked(hiveView.getBrandDetailV2).mockReturnValueOnce(new Promise(() => {}))
    void initLbs()
    await vi.waitFor(() => expect(hiveView.getBrandDetailV2).toHaveBeenCalled())
    await pushPage('/other')
    const closed = openLink('2')
    await navigateBack()
    await expect(closed).rejects.toThrow(Abandoned)
    await vi.waitFor(() => expect(store()).toMatchObject(wholeSite('1')))
  })

  test.each([
    ['before a link leads elsewhere', true],
    ['after that', false],
  ])('leave a site to the next start that the user chooses in another tab %s', async (_, isBefore) => {
    await openOrders()
    // The other tab has modules and a store of its own.
    vi.resetModules()
    const otherTab = await import('./currentSite')
    const choose = async () => {
      const here = getActivePinia()
      setActivePinia(createPinia())
      await otherTab.activateSite('2', 'chosen')
      setActivePinia(here)
    }
    if (isBefore) await choose()
    await pushPage('/other')
    await enterLink(isBefore ? '3' : '2')
    if (!isBefore) await choose()
    await navigateBack()
    expect(store().lbsId).toBe('1')
    expect(saved('DEFAULT_LBS_ID')).toBe('2')
  })

  test('follow the user who signs in to their own site, and stay there', async () => {
    const sites = await openOrders()
    await pushPage('/other')
    await changeLbsAfterLogin('2', false)
    // After the sign-in, the page on top opens the site in its link again.
    await enterLink('1')
    await navigateBack()
    expect(sites).toEqual(['2'])
    expect(saved('DEFAULT_LBS_ID')).toBe('2')
  })
})
