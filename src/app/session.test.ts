import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { clearPersonalCacheItems } from '@/apis/config/cache'
import { get, post, setSessionKeeper } from '@/apis/config/request'
import { Abandoned } from '@/apis/config/failures'
import { getAccessToken, getRefreshToken } from '@/apis/config/tokens'
import { logout } from '@/apis/login'
import { installPacks } from '@/lang'
import { EventBus } from '@/platform/events'
import { http, HttpFailure, type HttpRequest } from '@/platform/http'
import { showToast } from '@/platform/messages'
import { pageStack, pushPage, raisePage, startOver, type Page } from '@/platform/pages'
import { restart } from '@/platform/runtime'
import { onSecretsChanged, secureStorage } from '@/platform/secureStorage'
import { useAppStore } from '@/store/app'
import {
  clearTokenAfterLogout,
  followOtherTabs,
  followSignIns,
  getUserInfo,
  removeToken,
  requireUser,
  sessionKeeper,
  setToken,
} from './session'

/** The page that the user is on. */
const here = vi.hoisted(() => ({ value: { address: '' } }))

vi.mock('@/platform/http', async (load) => ({ ...(await load<object>()), http: vi.fn() }))
vi.mock('@/platform/messages')
vi.mock('@/platform/runtime')
vi.mock('@/platform/secureStorage', async (load) => ({
  ...(await load<object>()),
  onSecretsChanged: vi.fn(),
}))
vi.mock('@/platform/pages', async (load) => ({
  ...(await load<object>()),
  topPage: here,
  pageStack: vi.fn(() => [here.value]),
  pushPage: vi.fn(async () => true),
  raisePage: vi.fn(async () => {}),
  startOver: vi.fn(() => new Promise(() => {})),
}))

const site = { follow: vi.fn(async () => {}), prepare: vi.fn() }
const PROFILE_FORM = '/pages/package-profile/personal-info/personal-info'

type Answer = { statusCode: number; data?: unknown } | Error
type Service = (request: HttpRequest & { path: string; token?: string }) => Answer | Promise<Answer>

const ok = (data: unknown) => ({ statusCode: 200, data: { code: '000000', data } })
const renewed = ok({ access_token: 'new', refresh_token: 'ignored' })

/** The services as a test wants them; the current user is always there. */
function serve(service: Service): HttpRequest[] {
  const requests: HttpRequest[] = []
  vi.mocked(http).mockImplementation(async (request) => {
    requests.push(request)
    const token = request.header?.Authorization?.replace('Bearer ', '')
    const path = request.url.replace(/^(\/c)?\/api/, '')
    const answer = path.endsWith('/users/current')
      ? ok({ id: token?.split('-')[0], openId: 'o' })
      : await service({ ...request, path, token })
    if (answer instanceof Error) throw answer
    return { data: '', header: {}, ...answer }
  })
  return requests
}

const signIn = (user: string) => setToken({ access_token: `${user}-1`, refresh_token: `${user}-r` })
const signedOutPages = () => vi.mocked(pushPage).mock.calls.length

beforeEach(() => {
  here.value = { address: '/form' }
  // Failures that come close together are told once.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 60_000 })
  setActivePinia(createPinia())
  localStorage.clear()
  clearPersonalCacheItems()
  installPacks({ zh: { apis: { request: { networkError: '网络不佳', error: '出错了' } } } })
  setSessionKeeper(sessionKeeper)
  followSignIns(site)
  clearTokenAfterLogout()
})

// What failed is told a moment later.
afterEach(() => new Promise((resolve) => setTimeout(resolve)))

test('calls of a signed-out user wait for one sign-in and load the user once', async () => {
  const requests = serve(() => ok('data'))
  const calls = ['/a', '/b', '/c'].map((url) => get.value(url))
  await vi.waitFor(() => expect(signedOutPages()).toBe(1))
  signIn('ann')
  EventBus.emit('LOGIN_COMPLETE', true)
  expect(await Promise.all(calls)).toHaveLength(3)
  await vi.waitFor(() => expect(useAppStore().userInfo.data?.id).toBe('ann'))
  expect(requests.filter(({ url }) => url.endsWith('/users/current'))).toHaveLength(1)
})

test('an abandoned sign-in abandons every call and sends nothing', async () => {
  const requests = serve(() => ok('data'))
  const calls = Promise.allSettled([get.value('/a'), post.done('/b')])
  await vi.waitFor(() => expect(signedOutPages()).toBe(1))
  EventBus.emit('LOGIN_COMPLETE', false)
  for (const call of await calls) expect(call).toMatchObject({ reason: expect.any(Abandoned) as Abandoned })
  expect(requests).toEqual([])
})

test('who left the sign-in page is led there again only when he does something', async () => {
  serve(() => ok('data'))
  const leaveSignIn = async (call: Promise<unknown>, times: number) => {
    await vi.waitFor(() => expect(signedOutPages()).toBe(times))
    EventBus.emit('LOGIN_COMPLETE', false)
    await expect(call).rejects.toThrow(Abandoned)
  }
  useAppStore().passFromShortcut = true
  await leaveSignIn(get.value('/a'), 1)
  // The next sign-in is for something else.
  expect(useAppStore().passFromShortcut).toBe(false)
  await expect(get.value('/by-itself')).rejects.toThrow(Abandoned)
  expect(signedOutPages()).toBe(1)
  dispatchEvent(new Event('click'))
  await leaveSignIn(get.value('/tapped'), 2)
  here.value = { address: '/another-page' }
  await leaveSignIn(get.value('/a'), 3)
})

test('the sign-in page comes above what a link opened over it, but not above an agreement', async () => {
  serve(() => ok('data'))
  vi.mocked(pageStack).mockReturnValue([{ address: '/pages/login/login' } as Page])
  const calls = ['/another-page', '/pages/tabbar/general/protocol?type=member'].map((address) => {
    here.value = { address }
    return get.value(address)
  })
  expect(raisePage).toHaveBeenCalledOnce()
  signIn('ann')
  EventBus.emit('LOGIN_COMPLETE', true)
  await Promise.all(calls)
})

test('a link that is followed while the sign-in page opens is no refusal to sign in', async () => {
  serve(() => ok('data'))
  vi.mocked(pushPage).mockResolvedValueOnce(false)
  const call = get.value('/a')
  await vi.waitFor(() => expect(signedOutPages()).toBe(2))
  signIn('ann')
  EventBus.emit('LOGIN_COMPLETE', true)
  expect(await call).toBe('data')
})

test('who goes back while the sign-in page opens isn’t led there', async () => {
  serve(() => ok('data'))
  vi.mocked(pushPage).mockImplementationOnce(async () => {
    here.value = { address: '/page-below' }
    return false
  })
  await expect(get.value('/a')).rejects.toThrow(Abandoned)
  expect(signedOutPages()).toBe(1)
})

test('a sign-in page that fails to open locks nobody out', async () => {
  serve(() => ok('data'))
  vi.mocked(pushPage).mockRejectedValueOnce(new Error('offline'))
  await expect(get.value('/a')).rejects.toThrow('offline')
  const next = get.value('/a')
  await vi.waitFor(() => expect(signedOutPages()).toBe(2))
  signIn('ann')
  EventBus.emit('LOGIN_COMPLETE', true)
  expect(await next).toBe('data')
})

test('many calls with an expired token wait for one renewal', async () => {
  signIn('ann')
  const requests = serve(({ path, token }) => {
    if (path.endsWith('/renewToken')) return renewed
    return token === 'new' ? ok(path) : { statusCode: 200, data: { code: '300000' } }
  })
  const replies = await Promise.all(['/a', '/b', '/c'].map((url) => get.value(url)))
  expect(replies).toEqual(['/a', '/b', '/c'])
  expect(requests.filter(({ url }) => url.endsWith('/renewToken'))).toHaveLength(1)
  expect(getRefreshToken()).toBe('ann-r')
})

test('a call whose token is never good fails without a word after three renewals', async () => {
  signIn('ann')
  let renewals = 0
  serve(({ path }) => {
    if (!path.endsWith('/renewToken')) return { statusCode: 401 }
    renewals += 1
    return ok({ access_token: `new-${renewals}` })
  })
  await expect(get.value('/a')).rejects.toMatchObject({ statusCode: 401 })
  expect(renewals).toBe(3)
  expect(showToast).not.toHaveBeenCalled()
  expect(signedOutPages()).toBe(0)
})

test.each([
  ['network', new HttpFailure('request:fail timeout'), '网络不佳'],
  ['service', { statusCode: 503, data: '<html>' }, '出错了'],
])('while the renewal finds no answer (%s), the user stays signed in', async (_, outage, message) => {
  signIn('ann')
  serve(({ path }) => (path.endsWith('/renewToken') ? outage : { statusCode: 401 }))
  await expect(get.value('/a')).rejects.toBeDefined()
  await vi.waitFor(() => expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: message }))
  expect(getAccessToken()).toBe('ann-1')
  expect(signedOutPages()).toBe(0)
})

test('after a refused renewal the same user goes on where he was, in the project of before', async () => {
  signIn('ann')
  const requests = serve(({ path, token }) => {
    if (path.endsWith('/renewToken')) return { statusCode: 200, data: { code: '400100' } }
    return token === 'ann-1' ? { statusCode: 401 } : ok('done')
  })
  await getUserInfo()
  const call = post.value('/a')
  await vi.waitFor(() => expect(signedOutPages()).toBe(1))
  await setToken({ access_token: 'ann-2', refresh_token: 'ann-r2', lbsId: '2001' })
  EventBus.emit('LOGIN_COMPLETE', true)
  expect(await call).toBe('done')
  expect(requests.filter(({ url }) => url.endsWith('/a'))).toHaveLength(2)
  expect(site.follow).not.toHaveBeenCalled()
  expect(startOver).not.toHaveBeenCalled()
})

test.each([
  ['another user comes', ok({ id: 'bob' }), {}, undefined],
  ['nobody can say who comes', { statusCode: 503 }, {}, undefined],
  ['somebody new comes', ok({ id: 'bob' }), { isNewUser: true }, PROFILE_FORM],
] as const)('when %s after an expired session, the app starts anew and nothing goes on', async (...given) => {
  const [, answer, signedIn, address] = given
  signIn('ann')
  await getUserInfo()
  removeToken()
  const requests = serve(() => answer)
  const form = post.value('/phone')
  await vi.waitFor(() => expect(signedOutPages()).toBe(1))
  void setToken({ access_token: 'bob-1', refresh_token: 'bob-r', lbsId: '2001', ...signedIn })
  await vi.waitFor(() => expect(startOver).toHaveBeenCalledExactlyOnceWith(address))
  EventBus.emit('LOGIN_COMPLETE', false)
  await expect(form).rejects.toThrow(Abandoned)
  expect(requests.map(({ url }) => url).filter((url) => url.endsWith('/phone'))).toEqual([])
  expect(secureStorage.read('ACCESS_TOKEN_V2')).toBe('bob-1')
  expect(site.prepare).toHaveBeenCalledWith('2001')
})

test('who signs out while his tokens are renewed is not asked to sign in again', async () => {
  signIn('ann')
  serve(({ path }) => {
    if (!path.endsWith('/renewToken')) return { statusCode: 401 }
    clearTokenAfterLogout()
    return renewed
  })
  await expect(get.value('/a')).rejects.toThrow(Abandoned)
  expect(getAccessToken()).toBe('')
  expect(signedOutPages()).toBe(0)
})

test.each(['300000', '010009'])(
  'a session that is over (%s) is signed out without signing in',
  async (code) => {
    signIn('ann')
    localStorage.setItem('VIPIntegral', '{}')
    serve(() => ({ statusCode: 200, data: { code } }))
    await logout()
    expect(getAccessToken()).toBe('')
    expect(localStorage.getItem('VIPIntegral')).toBeNull()
    expect(signedOutPages()).toBe(0)
  },
)

test('what was told to one user is nothing for the next', async () => {
  signIn('ann')
  useAppStore().userBuildingNumbers = ['of ann']
  let answer: (answer: Answer) => void = () => {}
  serve(() => new Promise<Answer>((resolve) => (answer = resolve)))
  const late = get.list('/profile/v1/customer/lbs/common')
  await vi.waitFor(() => expect(http).toHaveBeenCalled())
  clearTokenAfterLogout()
  signIn('bob')
  answer(ok(['1001']))
  await expect(late).rejects.toThrow(Abandoned)
  expect(Object.keys(localStorage).filter((key) => key.startsWith('zCA_'))).toEqual([])
  expect(useAppStore().userBuildingNumbers).toEqual([])

  // A refusal of the old session doesn't end the new one.
  const refused = get.value('/b')
  await vi.waitFor(() => expect(http).toHaveBeenCalledTimes(2))
  clearTokenAfterLogout()
  signIn('bob')
  answer({ statusCode: 200, data: { code: '300001', message: '下线' } })
  await expect(refused).rejects.toThrow(Abandoned)
  expect(getAccessToken()).toBe('bob-1')
})

test('without a network the last good reply serves, and the user is who he was', async () => {
  signIn('ann')
  serve(() => ok('site'))
  await getUserInfo()
  const askFor = (lbsId: string) => get.value('/hive-view/v1/hiveas/lbs', { lbsId }, { requireLogin: false })
  await askFor('1')
  vi.mocked(http).mockRejectedValue(new HttpFailure('request:fail net::ERR_FAILED'))
  expect(await askFor('1')).toBe('site')
  await expect(askFor('2')).rejects.toMatchObject({ errType: 'NETWORK' })
  clearPersonalCacheItems()
  await Promise.all([getUserInfo(), getUserInfo(false)])
  expect(useAppStore().userInfo).toMatchObject({ loading: false, data: { id: 'ann' } })

  const late = getUserInfo()
  clearTokenAfterLogout()
  await late
  expect(useAppStore().userInfo).toEqual({ loading: false })
})

test('a link that names no real site stops no call', async () => {
  useAppStore().setLbsId('站点\n')
  const requests = serve(() => ok('data'))
  await get.value('/a', undefined, { requireLogin: false })
  expect(requests[0]?.header?.lbsId).toMatch(/^[!-~]+$/)
})

test('the user stays in view while he is loaded anew', async () => {
  signIn('ann')
  serve(() => ok(''))
  await getUserInfo()
  const load = getUserInfo()
  expect(useAppStore().userInfo).toMatchObject({ loading: true, data: { id: 'ann' } })
  await load
})

test('what can’t do without the user’s record waits for it, and ends when it can’t be had', async () => {
  signIn('ann')
  vi.mocked(http).mockRejectedValue(new HttpFailure('request:fail net::ERR_FAILED'))
  await expect(requireUser()).rejects.toThrow('出错了')
  const requests = serve(() => ok(''))
  void getUserInfo()
  expect(await requireUser()).toMatchObject({ id: 'ann' })
  expect(requests).toHaveLength(1)
})

/** What another tab stores, as this one comes to know it. */
function inAnotherTab(entries: Record<string, string | undefined>): void {
  for (const [key, value] of Object.entries(entries)) {
    if (value === undefined) secureStorage.remove(key)
    else void secureStorage.write({ [key]: value })
    // Each entry may come on its own.
    vi.mocked(onSecretsChanged).mock.lastCall![0]()
  }
}

const signInElsewhere = (user: string) =>
  inAnotherTab({
    SESSION_USER: '',
    REFRESH_TOKEN_V2: `${user}-r2`,
    ACCESS_TOKEN_V2: `${user}-2`,
  })

describe('with another tab', () => {
  beforeEach(async () => {
    followOtherTabs()
    serve(() => ok(''))
    signIn('ann')
    await getUserInfo()
  })

  test('renewed tokens are taken over', () => {
    inAnotherTab({ ACCESS_TOKEN_V2: 'ann-2' })
    expect(getAccessToken()).toBe('ann-2')
    expect(restart).not.toHaveBeenCalled()
  })

  test('a tab starts anew when its user signs out', () => {
    inAnotherTab({ ACCESS_TOKEN_V2: undefined, REFRESH_TOKEN_V2: undefined, LOGIN_TYPE_V2: undefined })
    // So far the session may merely have expired.
    expect(restart).not.toHaveBeenCalled()
    inAnotherTab({ SESSION_USER: undefined })
    expect(restart).toHaveBeenCalledOnce()
  })

  test('a former user sees, sends and ends nothing of the next', async () => {
    signInElsewhere('bob')
    expect(getAccessToken()).toBe('ann-1')
    serve(() => ({ statusCode: 200, data: { code: '300001' } }))
    await expect(get.value('/a')).rejects.toMatchObject({ code: '300001' })
    expect(secureStorage.read('ACCESS_TOKEN_V2')).toBe('bob-2')
    inAnotherTab({ SESSION_USER: 'bob' })
    expect(restart).toHaveBeenCalledOnce()
  })

  test('calls that wait for a sign-in go on when the same user signs in there', async () => {
    removeToken()
    serve(({ token }) => ok(token))
    const call = post.value('/a')
    await vi.waitFor(() => expect(signedOutPages()).toBe(1))
    signInElsewhere('ann')
    expect(useAppStore().isLogin).toBe(false)
    inAnotherTab({ SESSION_USER: 'ann' })
    expect(await call).toBe('ann-2')
    expect(restart).not.toHaveBeenCalled()
  })
})
