import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { InvitationDetail } from '@/apis/accessControl'
import { initLang } from '@/lang'
import { showToast } from '@/platform/messages'
import type { CustomerIdentity, PassFloor } from '@/store/records'
import { loadUnit, type VisitPlace, type VisitUnit } from './places'
import { useInvitationForm } from './useInvitationForm'

vi.mock('@/platform/messages')
vi.mock('@/apis/countryCode', () => ({
  getAreaNameByCodeAPI: async ({ areaCode }: { areaCode: string }) => ({
    areaCode,
    zhName: '某地',
    enName: 'Somewhere',
  }),
}))
vi.mock('./places')

type Invitation = ReturnType<typeof useInvitationForm>
let invitation: Invitation

const place = (id: string): VisitPlace => ({
  id,
  name: id,
  identity: { auditType: 'OFFICE', companyNumber: id } as CustomerIdentity,
})

const unit = (tenantId: string, floors = ['12F']): VisitUnit => ({
  tenantId,
  tenantName: tenantId,
  project: { id: '100', name: '澜湾' },
  floors: floors.map((floorId) => ({ floorId }) as PassFloor),
})

const settled = () => vi.advanceTimersByTimeAsync(0)

beforeEach(async () => {
  vi.useFakeTimers({ now: new Date('2027-03-10T12:00:00') })
  await initLang('zh')
  setActivePinia(createPinia())
  vi.mocked(loadUnit).mockImplementation(async ({ id }) => unit(id))
  invitation = useInvitationForm()
  await invitation.fill([place('t-1')])
  Object.assign(invitation.guests[0]!.fields, { name: '白若溪', gender: 2, phone: '139 0000 0021' })
})

afterEach(() => void vi.useRealTimers())

const addGuest = (guest = {}) =>
  invitation.addGuest({ name: '宋闻笛', gender: 1, phone: '13900000022', ...guest })

test.each<[complaint: string, fault: (form: Invitation) => void]>([
  [
    '请选择拜访地点',
    ({ form, guests }) => {
      form.fields.place = undefined
      guests[0]!.fields.name = ''
    },
  ],
  [
    '请输入您的姓名',
    ({ form, guests }) => {
      guests[0]!.fields.name = ' '
      form.fields.subject = '长'.repeat(61)
    },
  ],
  ['请输入正确的手机号', ({ guests }) => (guests[0]!.fields.phone = '239')],
  [
    '邀请事由超出最大60个字限制，请重新输入。',
    ({ form }) => {
      form.fields.subject = '长'.repeat(61)
      addGuest({ name: '' })
    },
  ],
  ['请选择性别', () => addGuest({ gender: undefined })],
  [
    '已超过当天可预订最晚时间，请重新选择。',
    ({ form }) => {
      form.fields.time = '23:45'
      addGuest({ phone: '13900000021' })
      vi.setSystemTime('2027-03-10T23:59:40')
    },
  ],
  [
    '被邀请人手机号有重复，请修改',
    ({ form }) => {
      form.fields.floors = []
      addGuest({ phone: '13900000021', zone: { zh: '', en: '', areaCode: '+852' } })
    },
  ],
  ['请选择楼层', ({ form }) => (form.fields.floors = [])],
])('the first mistake is shown: %s', async (complaint, fault) => {
  await settled()
  fault(invitation)
  expect(invitation.check()).toBe(false)
  await settled()
  expect(showToast).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ title: complaint }))
})

test('a complete form is sent', async () => {
  await settled()
  invitation.form.fields.time = '15:30'
  invitation.guests[0]!.fields.zone = { zh: '', en: '', areaCode: '+852' }
  expect(invitation.check()).toBe(true)
  expect(invitation.request()).toMatchObject({
    businessType: 'MARKET_OFFICE',
    tenantId: 't-1',
    inviteFloors: [{ floorId: '12F' }],
    inviteVisitors: [{ visitorName: '白若溪', visitorPhone: '13900000021', areaCode: '+852' }],
    visitStartDate: '2027-03-10 15:30:00',
  })
})

test('if the host picks two places, the last one counts, whichever response arrives first', async () => {
  const answers = new Map<string, (found: VisitUnit) => void>()
  vi.mocked(loadUnit).mockImplementation(({ id }) => new Promise((resolve) => answers.set(id, resolve)))
  await invitation.fill([place('t-1'), place('t-2')])
  invitation.form.fields.place = 't-2'
  invitation.form.fields.place = 't-1'
  expect(invitation.unit.value).toBeUndefined()
  answers.get('t-1')!(unit('t-1'))
  answers.get('t-2')!(unit('t-2'))
  await settled()
  expect(invitation.unit.value?.tenantId).toBe('t-1')
})

test.each([
  ['the same site', ['t-1', 't-2'], 't-1'],
  ['another site', ['t-3', 't-4'], undefined],
])('when the places of %s load, the form keeps the rest of the host’s input', async (_, places, chosen) => {
  await invitation.fill(places.map(place))
  expect(invitation.form.fields.place).toBe(chosen)
  expect(invitation.guests.map(({ fields }) => fields.name)).toEqual(['白若溪'])
})

test.each([
  ['finds it by its room', 't-1', '0801', 'b-10801'],
  ['finds it by its tenant, where the service calls the room otherwise', 't-1', '8/F 01', 'b-20801'],
  ['selects no other home if the user has left it', '0', '0803', undefined],
])('inviting again to one of several homes %s', async (_, tenantId, tenantName, chosen) => {
  const flat = (roomNo: string, buildingNumber: string, companyNumber: string) => ({
    ...place(buildingNumber + roomNo),
    identity: {
      auditType: 'APARTMENT',
      companyNumber,
      buildingNumber,
      buildingName: `公寓-${roomNo}`,
    } as CustomerIdentity,
  })
  const earlier = {
    tenantId,
    tenantName,
    inviteFloors: [{ buildingId: 'b-1' }],
    visitors: [] as unknown[],
  }
  const homes = [flat('0801', 'b-1', '0'), flat('0802', 'b-1', '0'), flat('0801', 'b-2', 't-1')]
  await invitation.fill(homes, earlier as InvitationDetail)
  expect(invitation.form.fields.place).toBe(chosen)
})

test("a place that can't be loaded isn't selected", async () => {
  vi.mocked(loadUnit).mockRejectedValue({ message: '服务繁忙' })
  await invitation.fill([place('t-2')])
  await settled()
  expect([invitation.form.fields.place, invitation.unit.value]).toEqual([undefined, undefined])
  expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: '服务繁忙' })
})

test('an earlier invitation fills in its place, its floors and at most ten guests', async () => {
  vi.mocked(loadUnit).mockImplementation(async ({ id }) => unit(id, ['11F', '12F', '13F']))
  invitation = useInvitationForm()
  const visitors = Array.from({ length: 12 }, (_, index) => ({
    visitorName: `访客${index}`,
    visitorPhone: '',
    areaCode: '+852',
  }))
  await invitation.fill([place('t-1'), place('t-2')], {
    tenantId: 't-2',
    inviteFloors: [{ floorId: '13F' }, { floorId: 'gone' }],
    visitors,
  } as InvitationDetail)
  await settled()
  expect(invitation.form.fields).toMatchObject({ place: 't-2', floors: ['13F'] })
  expect(invitation.request().inviteFloors).toEqual([{ floorId: '13F' }])
  expect(invitation.guests.map(({ fields }) => fields.name)).toEqual(
    visitors.slice(0, 10).map(({ visitorName }) => visitorName),
  )
  expect(invitation.guests[0]!.fields.zone.zh).toBe('+852 某地')
})
