import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import {
  getVisitQrcode,
  inviteDetail,
  type InvitationDetail,
  type VisitorPassCode,
} from '@/apis/accessControl'
import { getBuildingById, type BuildingDetail } from '@/apis/hiveView'
import { activateLinkedSite, stayOfVisit } from '@/app/site/currentSite'
import { initLang } from '@/lang'
import { showToast } from '@/platform/messages'
import { pageKey } from '@/platform/pages'
import { Page } from '@/platform/pages/page'
import type { PassFloor } from '@/store/records'
import { useInvitedPass } from './useInvitedPass'

vi.mock('@/apis/accessControl')
vi.mock('@/apis/hiveView')
vi.mock('@/app/site/currentSite')
vi.mock('@/app/gate/gateChannel')
vi.mock('@/platform/messages')

const floors = ['11F', '12F'].map((floorId): PassFloor => ({
  floorId,
  floorName: '',
  buildingId: 'b',
  buildingName: '',
}))
const invited = (rest: Partial<InvitationDetail> = {}) =>
  ({
    id: '1',
    inviteStatus: 0,
    displayQrCode: true,
    inviteFloors: floors,
    visitors: [],
    ...rest,
  }) as unknown as InvitationDetail
const code = (securedQrCode: string) =>
  ({ securedQrCode, expireTime: Date.now() + 45_000 }) as VisitorPassCode

let app: ReturnType<typeof createApp>
let pass: ReturnType<typeof useInvitedPass>

beforeEach(async () => {
  await initLang('zh')
  vi.useFakeTimers({ now: new Date('2027-03-10T12:00:00') })
  setActivePinia(createPinia())
  vi.mocked(inviteDetail).mockResolvedValue(invited())
  vi.mocked(getVisitQrcode).mockImplementation(async () => code('first'))
  vi.mocked(getBuildingById).mockResolvedValue({ building: { id: 'b', lbsId: '7' } } as BuildingDetail)
})

afterEach(() => {
  app.unmount()
  vi.useRealTimers()
})

const settled = () => vi.advanceTimersByTimeAsync(0)

async function open(): Promise<void> {
  const page = new Page('/', { path: '', title: '' }, {})
  page.isShown = true
  app = createApp({
    setup() {
      pass = useInvitedPass({ visitId: '', visitorId: '9', format: undefined })
      return () => null
    },
  })
  app.provide(pageKey, page).mount(document.createElement('div'))
  await settled()
}

const shown = () => [pass.code.value?.picture, pass.problem.value]

test('a guest sees the code, and the site of the visit becomes the current one', async () => {
  vi.mocked(stayOfVisit).mockReturnValue('visited')
  await open()
  expect(shown()).toEqual(['first', ''])
  expect(activateLinkedSite).toHaveBeenCalledExactlyOnceWith(expect.any(Page), '7', 'visited')
})

test('for a guest who is early, the code appears when it is ready, without messages before', async () => {
  const visit = { visitStartDate: '2027-03-10 12:30:00', inviteStatus: 'EFFECTIVE' } as const
  vi.mocked(getVisitQrcode).mockRejectedValue({ code: '400015', message: '未到邀请时间' })
  vi.mocked(inviteDetail).mockResolvedValue(invited({ ...visit, displayQrCode: false }))
  await open()
  await vi.advanceTimersByTimeAsync(19 * 60_000)
  expect(shown()).toEqual([undefined, '未到约定时间'])
  expect(showToast).toHaveBeenCalledOnce()

  vi.mocked(getVisitQrcode).mockImplementation(async () => code('first'))
  vi.mocked(inviteDetail).mockResolvedValue(invited(visit))
  await vi.advanceTimersByTimeAsync(61_000)
  expect(shown()).toEqual(['first', ''])
})

test('an invitation that may show a code before it exists counts as early, and is loaded again', async () => {
  const visit = { visitStartDate: '2027-03-10 11:00:00', visitEndDate: '2027-03-10 23:59:59' }
  vi.mocked(getVisitQrcode).mockRejectedValueOnce({ code: '400015', message: '未到邀请时间' })
  vi.mocked(inviteDetail).mockResolvedValue(invited(visit))
  await open()
  expect(shown()).toEqual([undefined, '未到约定时间'])
  await vi.advanceTimersByTimeAsync(61_000)
  expect(shown()).toEqual(['first', ''])
})

test('a link without an invitation is invalid, one without a response isn’t', async () => {
  vi.mocked(inviteDetail).mockRejectedValueOnce({ statusCode: 503, code: '500001' })
  await open()
  expect(pass.isBroken.value).toBe(false)
  vi.mocked(inviteDetail).mockRejectedValue({ code: '200404', message: '未找到相关数据' })
  pass.refreshByUser()
  await settled()
  expect(pass.isBroken.value).toBe(true)
})

test('if the invitation changes after the code was loaded, the invitation counts', async () => {
  vi.mocked(inviteDetail).mockResolvedValueOnce(invited())
  vi.mocked(inviteDetail).mockResolvedValue(invited({ inviteStatus: 3, displayQrCode: false }))
  await open()
  expect(shown()).toEqual([undefined, '二维码已失效'])
})

test.each([
  ['2027-03-10 14:00:00', '未到约定时间'],
  ['2027-03-09 14:00:00', '二维码已失效'],
])('without a code for a visit on %s it says: %s', async (visitStartDate, problem) => {
  vi.mocked(getVisitQrcode).mockRejectedValue({ code: '400015', message: '暂无' })
  vi.mocked(inviteDetail).mockResolvedValue(invited({ displayQrCode: false, visitStartDate }))
  await open()
  expect([...shown(), pass.hasFailed.value]).toEqual([undefined, problem, false])
})

test('a code that a failure has hidden is shown again after the next successful request', async () => {
  vi.mocked(getVisitQrcode).mockRejectedValueOnce({ code: '500001', message: '服务繁忙' })
  await open()
  expect([...shown(), pass.hasFailed.value]).toEqual([undefined, '二维码加载失败', true])
  pass.refreshByUser()
  await settled()
  expect([...shown(), pass.hasFailed.value]).toEqual(['first', '', false])
})

test('a late code for another floor is ignored', async () => {
  let answerLate: (late: VisitorPassCode) => void = () => {}
  vi.mocked(getVisitQrcode).mockReturnValueOnce(new Promise((resolve) => (answerLate = resolve)))
  await open()
  vi.mocked(getVisitQrcode).mockImplementation(async () => code('second'))
  pass.chooseFloor(floors[1]!)
  await settled()
  answerLate(code('first'))
  await settled()
  expect(shown()).toEqual(['second', ''])
  expect(getVisitQrcode).toHaveBeenLastCalledWith(expect.objectContaining({ directFloorId: '12F' }))
})
