import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import * as hiveView from '@/apis/hiveView'
import type { BuildingDetail, LbsDetail } from '@/apis/hiveView'
import { tevGetAutoPointsEntryVerify } from '@/apis/points'
import * as profile from '@/apis/profile'
import { EventBus } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { useAppStore } from '@/store/app'
import type { ApplicationConfiguration } from '@/store/records'
import { useThemeStore } from '@/store/theme'
import { changeLbsAfterLogin, initLbs, mergeConfigurations, updateDefaultLbs } from './site'

vi.mock('@/apis/hiveView')
vi.mock('@/apis/points')
vi.mock('@/apis/profile')
vi.mock('@/platform/messages')
vi.mock('./tracking')
vi.mock('./repairConstants')

const site = (id: string, format: string) =>
  ({
    lbs: { id, name: `site ${id}`, projectId: `p${id}`, format, enable: 'ENABLE', brand: { id: `b${id}` } },
    city: { name: `city ${id}` },
    buildings: [{ id: `h${id}` }],
  }) as unknown as LbsDetail

const choose = (id: string) => localStorage.setItem('DEFAULT_LBS_ID', JSON.stringify(id))
const saved = (key: string) => JSON.parse(localStorage.getItem(key) ?? 'null') as unknown

const store = () => useAppStore()

beforeEach(() => {
  vi.clearAllMocks()
  localStorage.clear()
  setActivePinia(createPinia())
  const sites = [site('1', 'OFFICE'), site('2', 'RESIDENCE')]
  vi.mocked(hiveView.getLbsDetailAPI).mockImplementation(async (query) =>
    sites.filter(({ lbs }) => 'lbsId' in query && lbs.id === query.lbsId),
  )
  vi.mocked(hiveView.getBrandDetailV2).mockResolvedValue([])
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
})

test('two quick picks leave one whole project, the last one', async () => {
  let answerFirst = () => {}
  vi.mocked(hiveView.getBrandDetailV2).mockImplementationOnce(
    () => new Promise((resolve) => (answerFirst = () => resolve([]))),
  )
  choose('1')
  const first = initLbs()
  await vi.waitFor(() => expect(hiveView.getBrandDetailV2).toHaveBeenCalled())
  choose('2')
  const second = initLbs()
  expect(await second).toEqual([undefined, true])
  answerFirst()
  expect(await first).toEqual([undefined, true])

  expect(store()).toMatchObject({
    lbsId: '2',
    lbsName: 'site 2',
    brandId: 'b2',
    currentFormat: 'residence',
    currentLbsbuildings: [{ id: 'h2' }],
    applicationConfiguration: { accessPermitSwitch: false },
  })
  expect(useThemeStore().themeName).toBe('residence')
  expect(saved('DEFAULT_LBS')).toMatchObject({ lbs: { id: '2' } })
  expect(saved('DEFAULT_LBS')).not.toHaveProperty('buildings')
  expect(saved('ACCESS_FORM')).toBeNull()
})

test('a site that cannot be loaded leaves the one before in place', async () => {
  choose('1')
  await initLbs()
  choose('2')
  vi.mocked(hiveView.getBrandDetailV2).mockRejectedValue({ message: '没有网络' })
  expect(await initLbs()).toEqual([{ message: '没有网络' }, false])
  expect(store()).toMatchObject({ lbsId: '1', lbsName: 'site 1' })
  expect(saved('DEFAULT_LBS')).toMatchObject({ lbs: { id: '1' } })
  expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: '没有网络' })
})

test('without a site there is no word and no change', async () => {
  expect(await initLbs()).toEqual([undefined, false])
  choose('3001')
  expect(await initLbs()).toEqual([undefined, false])
  expect(showToast).not.toHaveBeenCalled()
  expect(hiveView.getLbsDetailAPI).not.toHaveBeenCalled()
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
  const buildings = configurations.map((applicationConfiguration) => ({ applicationConfiguration }))
  expect(mergeConfigurations(buildings, autoPoints)).toMatchObject(merged)
})

test('a site picked while signed out outlasts the next sign-in', async () => {
  changeLbsAfterLogin('1')
  await vi.waitFor(() => expect(store().lbsName).toBe('site 1'))
  vi.mocked(profile.updateDefaultLbs).mockResolvedValue(false)
  await updateDefaultLbs('2')
  changeLbsAfterLogin('1')
  expect(saved('DEFAULT_LBS_ID')).toBe('2')
  EventBus.emit('LOGIN_COMPLETE', true)
  expect(profile.updateDefaultLbs).toHaveBeenCalledTimes(2)
})
