/*
 * Checks what commitProject does in the four choosers, and what stops it. The services, tracking
 * and navigation are mocked, and beforeEach sets up a signed-in user who has accepted everything,
 * so a test changes only the answer it is about. The rules of the choosers, the store and
 * showFailure are real, which is why messages are counted at showToast.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { Abandoned } from '@/apis/config/failures'
import { getBrandDetailV2 } from '@/apis/hiveView'
import { brandAndAgreementCheck, brandAndAgreementEstablish, type AgreementCheck } from '@/apis/profile'
import { announce, hideLoading, showToast } from '@/platform/messages'
import { useAppStore } from '@/store/app'
import type { Brand, Lbs } from '@/store/records'
import { executeCommonFieldsTrackObj } from '../reports/commonTrackFields'
import { trackLogin } from '../reports/tracking'
import { navigationHere } from '../routing/navigation'
import { activateSite } from '../site/currentSite'
import { offerMall } from './mallMiniProgram'
import { commitProject, type Chooser } from './projectCommit'

vi.mock('@/apis/hiveView')
vi.mock('@/apis/profile')
vi.mock('@/platform/messages')
vi.mock('./mallMiniProgram')
vi.mock('../routing/navigation')
vi.mock('../reports/commonTrackFields')
vi.mock('../site/currentSite')
vi.mock('../reports/tracking')

/**
 * The mock has to hand out the same switchTab at every call, or the calls made inside
 * commitProject wouldn't be seen here.
 */
const { switchTab } = navigationHere()
const tower = { id: '1', name: '澜湾中心', format: 'OFFICE', brand: { id: 'b' } } as Lbs
const mall: Lbs = { ...tower, format: 'RETAIL' }

/**
 * A membership reminder of 1 counts as being a member, and 0 leads to the question for a new
 * brand. A privacy reminder of 1 lets "page" and "popup" renew the membership.
 */
const NEW: AgreementCheck = { membershipAgreementReminder: 0, privacyPolicyReminder: 0 }
const MEMBER: AgreementCheck = { membershipAgreementReminder: 1, privacyPolicyReminder: 0 }
const FULL_MEMBER: AgreementCheck = { membershipAgreementReminder: 1, privacyPolicyReminder: 1 }

beforeEach(async () => {
  setActivePinia(createPinia())
  useAppStore().isLogin = true
  const tracker = { track: vi.fn() }
  const tracking = await import('../reports/tracking')
  vi.mocked(tracking.tracker).mockReturnValue(tracker as never)
  vi.mocked(tracking.trackObj).mockReturnValue({
    agreementTrackObject: tracker,
    privacyTrackObject: tracker,
  } as never)
  vi.mocked(brandAndAgreementCheck).mockResolvedValue(FULL_MEMBER)
  vi.mocked(brandAndAgreementEstablish).mockResolvedValue(undefined)
  vi.mocked(getBrandDetailV2).mockResolvedValue([{ brand: { id: 'b' } as Brand }])
  vi.mocked(activateSite).mockResolvedValue([undefined, true])
  vi.mocked(executeCommonFieldsTrackObj).mockResolvedValue()
})

const timesCalled = (service: (...args: never[]) => unknown) => vi.mocked(service).mock.calls.length

// The joins follow from two places in `commit`. A new member is joined once after accepting, and a
// renewal may follow. "search" always renews, so NEW gives 1 + 1 = 2, while "page" doesn't renew
// for someone who wasn't a member yet and stays at 1. "firstRun" never checks, so it renews once
// whatever the answer would be.
test.each<[Chooser, joins: Record<'new' | 'member' | 'full', number>, identified: number, refreshed: number]>(
  [
    ['page', { new: 1, member: 0, full: 1 }, 1, 1],
    ['popup', { new: 1, member: 0, full: 1 }, 1, 0],
    ['search', { new: 2, member: 1, full: 1 }, 1, 1],
    ['firstRun', { new: 1, member: 1, full: 1 }, 0, 0],
  ],
)('what happens when a site is chosen in the chooser "%s"', async (chooser, joins, identified, refreshed) => {
  for (const [check, expected] of [
    [NEW, joins.new],
    [MEMBER, joins.member],
    [FULL_MEMBER, joins.full],
  ] as const) {
    vi.mocked(brandAndAgreementCheck).mockResolvedValue(check)
    // Only the joins are counted anew for each check. The reports below add up over all three
    // rounds, hence the factor 3.
    vi.mocked(brandAndAgreementEstablish).mockClear()
    await commitProject(tower, chooser)
    expect(timesCalled(brandAndAgreementEstablish), JSON.stringify(check)).toBe(expected)
  }
  expect(timesCalled(trackLogin)).toBe(3 * identified)
  expect(timesCalled(executeCommonFieldsTrackObj)).toBe(3 * refreshed)

  useAppStore().isLogin = false
  useAppStore().triggerHomeLBSPopUp = true
  // Forgets the calls but keeps the answers from beforeEach, which the signed-out round still
  // needs.
  vi.clearAllMocks()
  await commitProject(tower, chooser)
  expect(timesCalled(brandAndAgreementCheck) + timesCalled(brandAndAgreementEstablish)).toBe(0)
  expect(activateSite).toHaveBeenCalledExactlyOnceWith('1', 'chosen')
  expect(switchTab).toHaveBeenCalledExactlyOnceWith('home')
  expect(announce).toHaveBeenCalledExactlyOnceWith('澜湾中心')
  expect(useAppStore().triggerHomeLBSPopUp).toBe(false)
})

// The first choice hangs at the agreement check until `answer` is called. The second returns at
// once and isn't queued, so site "2" is never opened.
test('while a site is being opened, other choices are ignored', async () => {
  let answer: (check: AgreementCheck) => void = () => {}
  vi.mocked(brandAndAgreementCheck).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)))
  const first = commitProject(tower, 'page')
  await commitProject({ ...tower, id: '2' }, 'page')
  answer(FULL_MEMBER)
  await first
  expect(activateSite).toHaveBeenCalledExactlyOnceWith('1', 'chosen')
})

// The two reasons take different ways: a rejected check reaches showFailure through the catch,
// while a missing site without a failure gets its toast in `commit`. Both answers hold for one
// call only, so the second choice succeeds if the first has released isCommitting.
test.each([
  ['the agreements are unknown', () => vi.mocked(brandAndAgreementCheck).mockRejectedValueOnce({})],
  ['there is no such site', () => vi.mocked(activateSite).mockResolvedValueOnce([undefined, false])],
])('the user reads the reason, stays and can choose again when %s', async (_, fail) => {
  fail()
  await commitProject(tower, 'page')
  expect(showToast).toHaveBeenCalledOnce()
  expect(switchTab).not.toHaveBeenCalled()
  await commitProject(tower, 'page')
  expect(switchTab).toHaveBeenCalledOnce()
})

// `join` swallows other failures of the renewal, but has to pass Abandoned on, or the site would
// change without the sign-in.
test.each([
  ['the agreements are asked about', brandAndAgreementCheck],
  ['the membership is renewed', brandAndAgreementEstablish],
])('leaving the sign-in that is needed when %s changes nothing and shows no message', async (_, service) => {
  vi.mocked(service).mockRejectedValueOnce(new Abandoned())
  await commitProject(tower, 'page')
  expect(activateSite).not.toHaveBeenCalled()
  expect(showToast).not.toHaveBeenCalled()
  expect(hideLoading).toHaveBeenCalled()
})

// "search" would renew in any case, so no join at all shows that a refusal ends the commit before
// that step.
test('users who refuse the agreements of a new brand stay in their project', async () => {
  vi.mocked(brandAndAgreementCheck).mockResolvedValue(NEW)
  await commitProject(tower, 'search', async () => false)
  expect(brandAndAgreementEstablish).not.toHaveBeenCalled()
  expect(activateSite).not.toHaveBeenCalled()
})

// The mall shares its id and brand with the tower, so the format alone decides.
test('a mall opens in WeChat and never becomes the current project', async () => {
  await commitProject(mall, 'firstRun')
  expect(offerMall).toHaveBeenCalledExactlyOnceWith({ brandId: 'b', lbsId: '1', isMembership: false })
  expect(activateSite).not.toHaveBeenCalled()
  expect(switchTab).not.toHaveBeenCalled()
})
