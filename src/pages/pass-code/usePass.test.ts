import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import {
  getPassagesListMBTR,
  getStaffQrcode,
  switchAccessCode,
  type AccessCodeSwitch,
} from '@/apis/accessControl'
import { getBuilding } from '@/apis/hiveView'
import { getAuthList } from '@/apis/profile'
import { useNavigation } from '@/app/routing/navigation'
import { activateSite, siteReady } from '@/app/site/currentSite'
import { savedSiteId } from '@/app/site/savedSite'
import { EventBus } from '@/platform/events'
import { pageKey, pageStack } from '@/platform/pages'
import { Page } from '@/platform/pages/page'
import { useAppStore } from '@/store/app'
import type { Building, Lbs, Passage } from '@/store/records'
import { usePass } from './usePass'

vi.mock('@/apis/accessControl')
vi.mock('@/apis/hiveView')
vi.mock('@/apis/profile')
vi.mock('@/app/routing/navigation')
vi.mock('@/app/site/savedSite')
vi.mock('@/app/site/currentSite')
vi.mock('@/app/gate/gateChannel')
vi.mock('@/app/gate/passTracker')
vi.mock('./passVisit')
vi.mock('@/platform/pages/stack', { spy: true })

const { navigateTo, switchTab } = useNavigation()
let app: ReturnType<typeof createApp> | undefined
let page: Page

beforeEach(() => {
  setActivePinia(createPinia())
  const store = useAppStore()
  store.isLogin = true
  enter('1', 'MBTR')
  vi.mocked(getAuthList).mockResolvedValue([])
  vi.mocked(getStaffQrcode).mockRejectedValue({})
  vi.mocked(getPassagesListMBTR).mockResolvedValue([])
  vi.mocked(siteReady).mockResolvedValue(true)
})

afterEach(() => app?.unmount())

function enter(id: string, accessForm?: string): void {
  const store = useAppStore()
  store.lbsId = id
  store.lbsDefault = { id, projectId: `p${id}` } as Lbs
  store.applicationConfiguration = { accessPermitSwitch: true, accessForm }
  store.currentLbsBuildings = [
    { id: 'b10', name: '10号楼' },
    { id: 'b2', name: '2号楼' },
  ] as Building[]
}

async function open(settings: AccessCodeSwitch | null): Promise<ReturnType<typeof usePass>> {
  vi.mocked(switchAccessCode).mockResolvedValue(settings)
  let pass!: ReturnType<typeof usePass>
  app = createApp({
    setup() {
      pass = usePass()
      return () => null
    },
  })
  page = new Page('/', { path: '', title: '' }, {})
  page.isShown = true
  app.provide(pageKey, page).mount(document.createElement('div'))
  await vi.waitFor(() => expect(pass.isLoading.value).toBe(false))
  return pass
}

async function comeBack(): Promise<void> {
  await page.emit('hide')
  await page.emit('show')
}

const askedFloors = () => vi.mocked(getStaffQrcode).mock.calls.map(([request]) => request.directFloorId)

const floors = (...names: string[]) =>
  names.map((name) => ({ floorId: name.replace('*', ''), isDefault: name.includes('*') }) as Passage)

test.each([
  ['the default floor', floors('1', '12*', '3*'), ['12']],
  ['the first floor if none is the default', floors('1', '12'), ['1']],
  ['no code if there is no floor', [], []],
])('at a site where each floor has its own code, the pass starts with %s', async (_, passages, asked) => {
  vi.mocked(getPassagesListMBTR).mockResolvedValue(passages)
  const pass = await open({ available: true })
  expect(askedFloors()).toEqual(asked)
  expect(pass.hasNoPass.value).toBe(passages.length === 0)
})

test('a default floor that the service stores only after the return to the pass is shown, too', async () => {
  vi.mocked(getPassagesListMBTR)
    .mockResolvedValueOnce(floors('1', '12*'))
    .mockResolvedValueOnce(floors('1*', '12'))
  await open({ available: true })
  useAppStore().mbtrDefaultPassageChange = true
  EventBus.emit('SENT_ELSEWHERE')
  await vi.waitFor(() => expect(askedFloors()).toEqual(['12', '1']))
})

test('an identity that is verified while the user waits at the pass gives them a code', async () => {
  enter('1')
  await open({ available: false, scene: 1 })
  expect(getStaffQrcode).not.toHaveBeenCalled()
  vi.mocked(switchAccessCode).mockResolvedValue({ available: true })
  EventBus.emit('SENT_ELSEWHERE')
  await vi.waitFor(() => expect(getStaffQrcode).toHaveBeenCalledOnce())
})

test('super access starts in the middle of the first building and can switch to the others', async () => {
  const reply = (names: string[]) => ({
    building: {},
    floors: names.map((id) => ({ floor: { id, name: id } })),
  })
  vi.mocked(getBuilding).mockImplementation(
    async ({ buildingId }) => reply(buildingId === 'b2' ? ['B1', '1', '2', '3', '4'] : ['B1']) as never,
  )
  const pass = await open({ available: false, superAccess: true })
  expect(askedFloors()).toEqual(['2'])
  // A building without floors above ground doesn't change the code.
  await pass.chooseBuilding(pass.buildings.value[1]!)
  expect([pass.building.value?.id, pass.floor.value?.floorId]).toEqual(['b10', '2'])
  await pass.chooseBuilding(pass.buildings.value[0]!)
  expect(askedFloors()).toEqual(['2', '2'])
  expect(getBuilding).toHaveBeenCalledTimes(2)
})

test('after a change of site, the app checks again whether there is a pass, and whether each floor has its own code', async () => {
  vi.mocked(getPassagesListMBTR).mockResolvedValue(floors('1'))
  const pass = await open({ available: true })
  vi.mocked(switchAccessCode).mockResolvedValue({
    available: true,
    superAccess: true,
    lbsList: [{ lbsId: '1' }, { lbsId: '2' }],
  })
  await comeBack()
  vi.mocked(activateSite).mockImplementation(async (id) => {
    enter(id)
    return [undefined, true]
  })
  await pass.changeSite()
  await vi.waitFor(() => expect(pass.isLoading.value).toBe(false))
  expect([pass.isByFloor.value, pass.floor.value, pass.nextSite.value]).toEqual([false, undefined, '1'])
  expect(getStaffQrcode).toHaveBeenLastCalledWith({
    visitorGroup: 'TENANT_WORKER',
    projectId: 'p2',
    lbsId: '2',
  })
})

test('after a change of site, no code is requested with data of the previous one', async () => {
  vi.mocked(getPassagesListMBTR).mockResolvedValue(floors('1'))
  const pass = await open({ available: true })
  let answerLate = (): void => {}
  const late = { available: true }
  vi.mocked(switchAccessCode).mockReturnValueOnce(
    new Promise((resolve) => (answerLate = () => resolve(late))),
  )
  const back = comeBack()
  enter('2')
  await vi.waitFor(() => expect(getStaffQrcode).toHaveBeenCalledTimes(2))
  answerLate()
  await back
  expect(getStaffQrcode).toHaveBeenCalledTimes(2)
  expect([pass.isByFloor.value, pass.floor.value]).toEqual([false, undefined])
})

test('leaving the sign-in page without signing in leads to the home tab, and the user can come back', async () => {
  useAppStore().isLogin = false
  await open({ available: true })
  expect(navigateTo).toHaveBeenCalledExactlyOnceWith('smsLogin')
  vi.mocked(pageStack).mockReturnValue([page])
  await page.emit('hide')
  EventBus.emit('LOGIN_COMPLETE', false)
  await page.emit('show')
  expect(switchTab).toHaveBeenCalledExactlyOnceWith('home')
  expect(navigateTo).toHaveBeenCalledOnce()
  await comeBack()
  expect(navigateTo).toHaveBeenCalledTimes(2)
})

test('a stored site is enough for a code, until the site turns out to have codes for floors', async () => {
  enter('1')
  vi.mocked(savedSiteId).mockReturnValue('1')
  vi.mocked(siteReady).mockReturnValue(new Promise(() => {}))
  vi.mocked(getPassagesListMBTR).mockResolvedValue(floors('12'))
  await open({ available: true })
  expect(askedFloors()).toEqual([undefined])
  enter('1', 'MBTR')
  await vi.waitFor(() => expect(askedFloors()).toEqual([undefined, '12']))
})

test('an empty response means that there is no pass', async () => {
  enter('1')
  const pass = await open(null)
  expect([pass.hasNoPass.value, askedFloors()]).toEqual([true, []])
})
