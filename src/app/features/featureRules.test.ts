import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { getBuildingDataByIds } from '@/apis/hiveView'
import { getParkingList, type ParkingSpace } from '@/apis/parkingSlot'
import { getAuthList } from '@/apis/profile'
import type { Format } from '@/environment/formats'
import { t, type TextKey } from '@/lang'
import { useAppStore } from '@/store/app'
import type { ApplicationConfiguration, Building, CustomerIdentity } from '@/store/records'
import { admit, checkFeatureAuth, type GatedFeature, type Refusal } from './featureRules'

vi.mock('@/apis/hiveView')
vi.mock('@/apis/parkingSlot')
vi.mock('@/apis/profile')

function identity(auditType: Format, rest: Partial<CustomerIdentity> = {}): CustomerIdentity {
  return {
    id: `${auditType} ${rest.lbsId ?? 'here'}`,
    auditType,
    status: 2,
    isExpired: 0,
    lbsId: 'here',
    projectId: 'p',
    buildingNumber: 'with repairs',
    roomNumber: 'room',
    authorizer: 0,
    ...rest,
  } as CustomerIdentity
}

const home = identity('RESIDENCE')
const ownHome = identity('RESIDENCE', { authorizer: 2 })
const pendingHome = identity('RESIDENCE', { authorizer: 2, status: 1 })
const homeElsewhere = identity('RESIDENCE', { authorizer: 2, lbsId: 'there', projectId: 'q' })

const USERS = {
  'a user without identities': [],
  'a former owner': [
    identity('RESIDENCE', { authorizer: 2, isExpired: 1 }),
    identity('RESIDENCE', { authorizer: 2, status: 3 }),
    identity('RESIDENCE', { authorizer: 2, status: 4 }),
  ],
  'a resident': [home],
  'an owner': [ownHome],
  'a pending owner': [pendingHome],
  'a resident and pending owner': [home, pendingHome],
  'an owner elsewhere': [homeElsewhere],
  'a resident here and an owner elsewhere': [home, homeElsewhere],
  'a resident without repairs': [identity('RESIDENCE', { buildingNumber: 'other' })],
  'an authorised resident at another site of the project': [
    identity('RESIDENCE', { authorizer: 1, lbsId: 'there' }),
  ],
  'an employee elsewhere': [identity('OFFICE', { lbsId: 'there' })],
} satisfies Record<string, CustomerIdentity[]>
type User = keyof typeof USERS

const has = (...identities: CustomerIdentity[]) => vi.mocked(getAuthList).mockResolvedValue(identities)
const ownsSpaceIn = (...projectIds: string[]) =>
  vi.mocked(getParkingList).mockResolvedValue(projectIds.map((projectId) => ({ projectId }) as ParkingSpace))

beforeEach(() => {
  setActivePinia(createPinia())
  const store = useAppStore()
  store.lbsId = 'here'
  Object.assign(store.lbsDefault, { id: 'here', projectId: 'p', format: 'RESIDENCE' })
  vi.mocked(getBuildingDataByIds).mockImplementation(async ({ buildingIds }) => {
    if (buildingIds.includes('unknown')) throw { message: 'No such building' }
    return buildingIds.map((id) => ({
      building: { id } as Building,
      applicationConfiguration: {
        propertyManagementRepairSwitch: id === 'with repairs',
      } as ApplicationConfiguration,
    }))
  })
  ownsSpaceIn()
})

test.each<[feature: GatedFeature, user: User, refusal: Refusal | undefined]>([
  ['locker', 'a user without identities', 'noAuth'],
  ['locker', 'a former owner', 'noLbsAuthPass'],
  ['locker', 'a pending owner', 'noLbsAuthPass'],
  ['locker', 'an owner elsewhere', 'noLbsAuthPass'],
  ['locker', 'a resident', undefined],
  ['invitation', 'a pending owner', 'noAuth'],
  ['invitation', 'a former owner', 'noLbsAuthPass'],
  ['garbageClassify', 'an owner elsewhere', 'noLbsAuthSuccess'],
  ['repair', 'an owner elsewhere', 'noApartmentSuccess'],
  ['repair', 'a resident without repairs', 'noFunctionRobot'],
  ['repair', 'a resident', undefined],
  ['residenceManage', 'a resident here and an owner elsewhere', 'noAuthorization'],
  ['residenceManage', 'a pending owner', 'noApartmentSuccess'],
  ['residenceManage', 'a resident and pending owner', undefined],
  ['residenceManage', 'an owner', undefined],
  ['parkingApproval', 'an employee elsewhere', 'noApartmentSuccess'],
  ['parkingApproval', 'a resident', 'noProject'],
  ['parkingApproval', 'an owner elsewhere', undefined],
  ['billPayment', 'an owner elsewhere', 'noLbsAuthSuccess'],
  ['billPayment', 'a resident and pending owner', undefined],
  ['billPayment', 'an owner', undefined],
  ['robotRecovery', 'a former owner', 'noAuth'],
  ['robotRecovery', 'an owner elsewhere', 'noFunctionRobot'],
])('%s for %s: %s', async (feature, user, refusal) => {
  has(...USERS[user])
  expect((await admit(feature)).refusal).toBe(refusal)
})

test('a parking space in the project is enough to open the bills', async () => {
  has()
  ownsSpaceIn('q')
  expect((await admit('billPayment')).refusal).toBe('noAuth')
  ownsSpaceIn('q', 'p')
  expect((await admit('billPayment')).refusal).toBeUndefined()
})

test("a building that can't be loaded only affects repairs, and the stored homes stay", async () => {
  const store = useAppStore()
  has(home, pendingHome, ...USERS['an employee elsewhere'])
  await admit('locker')
  expect(store).toMatchObject({
    userBuildingNumbers: ['with repairs'],
    myAuthListApartment: [home],
    myAuthListApartmentRepair: [home],
    myAuthListApartmentRoomId: ['room'],
  })

  has(home, identity('RESIDENCE', { buildingNumber: 'unknown' }))
  expect((await admit('locker')).refusal).toBeUndefined()
  await expect(admit('repair')).rejects.toEqual({ message: 'No such building' })
  expect(store.myAuthListApartment).toEqual([home])
})

test.each<[feature: string, user: User, text: TextKey | '']>([
  ['billPayment', 'a pending owner', ''],
  ['billPayment', 'a resident', 'pages.tabbar.home.noAuthorization'],
  ['residenceManage', 'a pending owner', ''],
  ['residenceManage', 'a former owner', 'pages.tabbar.home.noAuth'],
  ['invitation', 'a pending owner', 'pages.tabbar.home.noAuth'],
  ['residenceManage', 'an authorised resident at another site of the project', ''],
  ['repair', 'an owner elsewhere', 'pages.tabbar.home.noAuth'],
  ['something else', 'an owner elsewhere', ''],
  ['something else', 'a user without identities', 'pages.tabbar.home.noAuth'],
])('continuing to %s, %s reads "%s"', async (feature, user, text) => {
  has(...USERS[user])
  expect(await checkFeatureAuth(feature)).toBe(text && t(text))
})
