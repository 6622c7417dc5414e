import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { toRaw } from 'vue'
import * as hiveView from '@/apis/hiveView'
import type { BuildingDetail, LbsDetail } from '@/apis/hiveView'
import { getParkingList, type ParkingSpace } from '@/apis/parkingSlot'
import { tevGetAutoPointsEntryVerify } from '@/apis/points'
import * as profile from '@/apis/profile'
import { $once } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { useAppStore } from '@/store/app'
import type { ApplicationConfiguration, Brand } from '@/store/records'
import { useThemeStore } from '@/store/theme'
import {
  activateLinkedSite,
  activateSite,
  changeLbsAfterLogin,
  enterLinkedSite,
  initLbs,
  mergeConfigurations,
  returnToSavedSite,
  siteSettled,
  stayOfVisit,
} from './site'

vi.mock('@/apis/hiveView')
vi.mock('@/apis/parkingSlot')
vi.mock('@/apis/points')
vi.mock('@/apis/profile')
vi.mock('@/platform/messages')
vi.mock('./tracking')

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

/** What tells the projects apart, in the store and in storage. */
const wholeProject = (id: string) => ({
  lbsId: id,
  lbsName: `site ${id}`,
  brandId: `b${id}`,
  brandDefault: { id: `b${id}` },
  currentLbsBuildings: [{ id: `h${id}` }],
})

beforeEach(() => {
  localStorage.clear()
  setActivePinia(createPinia())
  const sites = [site('1', 'OFFICE'), site('2', 'RESIDENCE'), site('3001', 'RETAIL')]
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

test('of two quick picks the last one is left, whole', async () => {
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
    ...wholeProject('2'),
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
  ['its details', hiveView.getLbsDetailAPI],
  ['its brand', hiveView.getBrandDetailV2],
  ['its buildings', hiveView.getBuildingDataByIds],
])('a site without %s leaves the one before in place', async (_, service) => {
  save('1')
  await initLbs()
  vi.mocked(service).mockRejectedValueOnce({ message: '没有网络' })
  expect(await activateLinkedSite('2')).toEqual([{ message: '没有网络' }, false])
  expect(store()).toMatchObject(wholeProject('1'))
  expect(saved('DEFAULT_LBS_ID')).toBe('1')
  expect(saved('DEFAULT_LBS')).toMatchObject({ lbs: { id: '1' } })
  expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: '没有网络' })
})

test('a site whose brand is unknown fails aloud; a building that is empty costs nothing', async () => {
  vi.mocked(hiveView.getBrandDetailV2).mockResolvedValueOnce([])
  expect(await activateSite('1')).toEqual([expect.any(Error), false])
  expect(showToast).toHaveBeenCalledOnce()
  const [found] = await hiveView.getLbsDetailAPI({ lbsId: '1', needCity: 1 })
  const withEmpty = { ...found!, buildings: [{ id: '' } as never, ...found!.buildings] }
  vi.mocked(hiveView.getLbsDetailAPI).mockResolvedValueOnce([withEmpty])
  expect(await activateSite('1')).toEqual([undefined, true])
  expect(hiveView.getBuildingDataByIds).toHaveBeenLastCalledWith({ buildingIds: ['h1'], onlyBuilding: '0' })
})

test('a link without a site changes nothing', async () => {
  save('1')
  await initLbs()
  vi.clearAllMocks()
  for (const id of [undefined, '', 'undefined', '1', 'unknown']) await activateLinkedSite(id)
  expect(store()).toMatchObject(wholeProject('1'))
  expect(hiveView.getLbsDetailAPI).toHaveBeenCalledExactlyOnceWith({ lbsId: 'unknown', needCity: 1 })
})

test('a page opens only for the site that its link names', async () => {
  save('1')
  await initLbs()
  vi.mocked(hiveView.getLbsDetailAPI).mockRejectedValueOnce({ message: '没有网络' })
  await expect(enterLinkedSite('2')).rejects.toEqual({ message: '没有网络' })

  const first = enterLinkedSite('2')
  const second = enterLinkedSite('1')
  await expect(first).rejects.toThrow()
  await second
  expect(store()).toMatchObject(wholeProject('1'))

  // The retry on the first page.
  await enterLinkedSite('2')
  expect(store()).toMatchObject(wholeProject('2'))
  for (const id of [undefined, 'undefined', 'unknown']) await enterLinkedSite(id)
})

test.each([
  ['a link to a mall', () => activateLinkedSite('3001'), '3001', '3001'],
  ['a link that the app was opened with', () => activateLinkedSite('2', 'visited'), '2', '2'],
  ['a visit', () => activateLinkedSite('2', stayOfVisit('2')), '2', '2'],
  ['a page that needs some site', () => activateSite('2', 'borrowed'), '2', '1'],
])('%s leaves the saved site alone', async (_, visit, visited, shownAgain) => {
  save('1')
  await initLbs()
  await visit()
  expect(store()).toMatchObject(wholeProject(visited))
  expect(saved('DEFAULT_LBS_ID')).toBe('1')
  expect(saved('DEFAULT_LBS')).toMatchObject({ lbs: { id: '1' } })
  // What the next start shows before the gateway has answered.
  expect(saved('ACCESS_FORM')).not.toBeNull()

  await initLbs()
  expect(store()).toMatchObject(wholeProject(shownAgain))
})

test('the start waits for the site of a link, and opens the own one when there is no such site', async () => {
  save('1')
  void activateLinkedSite('2', 'visited')
  await initLbs()
  expect(store()).toMatchObject(wholeProject('2'))
  void activateLinkedSite('unknown', 'visited')
  await initLbs()
  expect(store()).toMatchObject(wholeProject('2'))

  setActivePinia(createPinia())
  void activateLinkedSite('unknown', 'visited')
  await initLbs()
  expect(store()).toMatchObject(wholeProject('1'))

  // The start asks right before the link is read.
  const start = initLbs()
  void activateLinkedSite('2', 'visited')
  await start
  expect(store()).toMatchObject(wholeProject('2'))
})

test.each(['kept', 'visited'] as const)(
  'the default site comes after one that a link leads to while it is asked for, %s',
  async (stay) => {
    let tellDefault = () => {}
    const answer = new Promise<{ lbsId: string }>((resolve) => (tellDefault = () => resolve({ lbsId: '1' })))
    vi.mocked(profile.getDefaultLbs).mockReturnValueOnce(answer)
    const start = initLbs()
    await activateLinkedSite('2', stay)
    tellDefault()
    expect((await start)[1]).toBe(true)
    expect(store()).toMatchObject(wholeProject('2'))
  },
)

test('the shortcut on the home screen leads back to the saved site, also while a link is on its way', async () => {
  save('1')
  await initLbs()
  vi.mocked(hiveView.getLbsDetailAPI).mockClear()
  await returnToSavedSite()
  expect(hiveView.getLbsDetailAPI).not.toHaveBeenCalled()
  await activateLinkedSite('3001')
  await returnToSavedSite()
  expect(store()).toMatchObject(wholeProject('1'))
  void activateLinkedSite('3001')
  await returnToSavedSite()
  expect(store()).toMatchObject(wholeProject('1'))
})

test('who visits a site and has no other keeps it', async () => {
  await activateLinkedSite('2', stayOfVisit('2'))
  expect(saved('DEFAULT_LBS_ID')).toBe('2')
})

test('a first site shows as soon as it has a name, and pages open when it is whole', async () => {
  let answer!: (brands: { brand: Brand }[]) => void
  vi.mocked(hiveView.getBrandDetailV2).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)))
  void activateSite('1')
  const open = vi.fn()
  const opened = siteSettled().then(open)
  await vi.waitFor(() => expect(store().lbsDefault.name).toBe('site 1'))
  expect(open).not.toHaveBeenCalled()
  const linked = vi.fn()
  void activateLinkedSite('1').then(linked)
  await Promise.resolve()
  expect(linked).not.toHaveBeenCalled()
  answer([{ brand: { id: 'b1' } as Brand }])
  await opened
  expect(store()).toMatchObject(wholeProject('1'))
})

const refusal = { message: '服务繁忙' }

test.each<[what: string, spoil: () => unknown]>([
  ['its brand is refused', () => vi.mocked(hiveView.getBrandDetailV2).mockRejectedValueOnce(refusal)],
  ['nobody knows its brand', () => vi.mocked(hiveView.getBrandDetailV2).mockResolvedValueOnce([])],
  [
    'its buildings are refused',
    () => vi.mocked(hiveView.getBuildingDataByIds).mockRejectedValueOnce(refusal),
  ],
  [
    'a building of it is odd',
    () =>
      vi
        .mocked(hiveView.getBuildingDataByIds)
        .mockResolvedValueOnce([{ applicationConfiguration: null } as never]),
  ],
  [
    'one is refused that was picked while it was on its way',
    async () => {
      vi.mocked(hiveView.getBrandDetailV2).mockReturnValueOnce(new Promise(() => {}))
      void activateSite('1')
      await vi.waitFor(() => expect(store().lbsName).toBe('site 1'))
      vi.mocked(hiveView.getLbsDetailAPI).mockRejectedValueOnce(refusal)
    },
  ],
])('nothing is left of a first site when %s, and another one can be chosen', async (_, spoil) => {
  const before = structuredClone(toRaw(store().$state))
  const colours = { ...useThemeStore().$state }
  await spoil()
  expect(await activateSite('2')).toEqual([expect.anything(), false])
  expect(store().$state).toEqual(before)
  expect(useThemeStore().$state).toEqual(colours)
  expect(saved('DEFAULT_LBS_ID')).toBeNull()
  expect(showToast).toHaveBeenCalledOnce()
  expect(await activateSite('1', 'chosen')).toEqual([undefined, true])
  expect(store()).toMatchObject(wholeProject('1'))
})

test('without a site there is no word and no change', async () => {
  expect(await initLbs()).toEqual([undefined, false])
  save('3001')
  expect(await initLbs()).toEqual([undefined, false])
  expect(showToast).not.toHaveBeenCalled()
  expect(hiveView.getLbsDetailAPI).not.toHaveBeenCalled()
})

test('the first run hears of a choice when the site is there, and of its switches last', async () => {
  const heard: unknown[] = []
  $once('onLbsHasBeenSelected', () => heard.push('chosen', store().lbsName))
  $once('LBS_CHANGE', (id) => heard.push(id, store().applicationConfiguration.accessPermitSwitch))
  await activateSite('1', 'chosen')
  expect(heard).toEqual(['chosen', 'site 1', '1', true])
})

test.each<[what: string, ApplicationConfiguration[], autoPoints: boolean, merged: ApplicationConfiguration]>([
  [
    'any building will do',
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
    'else the first text',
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
  ['the check decides on automatic points', [{ autoPointsSwitch: true }], false, { autoPointsSwitch: false }],
])('switches of a site: %s', (_, configurations, autoPoints, merged) => {
  expect(mergeConfigurations(configurations, autoPoints)).toMatchObject(merged)
})

test.each([
  ['stays where he belongs', async () => [{ lbsId: '1', projectId: 'p1', status: 1 }], '1'],
  [
    "goes on to the site of an identity in this site's project, despite a parking space here",
    async () => [{ lbsId: '2', projectId: 'p1', status: 2 }],
    '2',
  ],
  [
    'stays where a parking space is all that they have in the project',
    async () => [
      { lbsId: '2', projectId: 'p1', status: 2, isExpired: true },
      { lbsId: '3', projectId: 'p3', status: 2 },
    ],
    '1',
  ],
  ['goes where the service says while nobody knows', () => Promise.reject(new Error()), '2'],
] as const)('a user who signs in for a feature %s', async (_, identities, id) => {
  await activateSite('1')
  vi.mocked(profile.getAuthList).mockImplementation(identities as never)
  vi.mocked(getParkingList).mockResolvedValue([{ projectId: 'p1' }] as ParkingSpace[])
  await changeLbsAfterLogin('2', true)
  expect(store().lbsId).toBe(id)
})

test('a site chosen while signed out outlasts the next sign-in', async () => {
  // As long as this run of the app.
  vi.resetModules()
  const { activateSite, changeLbsAfterLogin } = await import('./site')
  changeLbsAfterLogin('1', false)
  await vi.waitFor(() => expect(store().lbsName).toBe('site 1'))
  vi.mocked(profile.updateDefaultLbs).mockResolvedValue(false)
  await activateSite('2', 'chosen')
  changeLbsAfterLogin('1', false)
  expect(saved('DEFAULT_LBS_ID')).toBe('2')
  expect(store().lbsId).toBe('2')
})
