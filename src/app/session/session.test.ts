import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { clearPersonalCacheItems } from '@/apis/config/cache'
import { Abandoned } from '@/apis/config/failures'
import { get, post, setSessionKeeper } from '@/apis/config/request'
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
import { changeLbsAfterLogin, changeLbsAtNextStart } from '../site/currentSite'
import {
  clearTokenAfterLogout,
  followOtherTabs,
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
vi.mock('../site/currentSite')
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

const PROFILE_FORM = '/pages/package-profile/personal-info/personal-info'

type Answer = { statusCode: number; data?: unknown } | Error
type Service = (request: HttpRequest & { path: string; token?: string }) => Answer | Promise<Answer>

const ok = (data: unknown) => ({ statusCode: 200, data: { code: '000000', data } })
const renewed = ok({ access_token: 'new', refresh_token: 'ignored' })

/**
 * Lets the services respond as a test needs it; the request for the current user always succeeds. Returns all requests.
 */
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
const signInPages = () => vi.mocked(pushPage).mock.calls.length

beforeEach(() => {
  here.value = { address: '/form' }
  // Only the first of several failures within a short time is shown, so each test starts a minute later.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 60_000 })
  setActivePinia(createPinia())
  localStorage.clear()
  clearPersonalCacheItems()
  installPacks({ zh: { apis: { request: { networkError: '网络不佳', error: '出错了' } } } })
  setSessionKeeper(sessionKeeper)
  clearTokenAfterLogout()
})

// Failures are shown a moment later.
afterEach(() => new Promise((resolve) => setTimeout(resolve)))

test('requests of a signed-out user wait for one sign-in, after which the user is loaded once', async () => {
  const requests = serve(() => ok('data'))
  const calls = ['/a', '/b', '/c'].map((url) => get.value(url))
  await vi.waitFor(() => expect(signInPages()).toBe(1))
  signIn('ann')
  EventBus.emit('LOGIN_COMPLETE', true)
  expect(await Promise.all(calls)).toHaveLength(3)
  await vi.waitFor(() => expect(useAppStore().userInfo.data?.id).toBe('ann'))
  expect(requests.filter(({ url }) => url.endsWith('/users/current'))).toHaveLength(1)
})

test('if the user leaves the sign-in, all waiting requests are rejected and nothing is sent', async () => {
  const requests = serve(() => ok('data'))
  const calls = Promise.allSettled([get.value('/a'), post.done('/b')])
  await vi.waitFor(() => expect(signInPages()).toBe(1))
  EventBus.emit('LOGIN_COMPLETE', false)
  for (const call of await calls) expect(call).toMatchObject({ reason: expect.any(Abandoned) as Abandoned })
  expect(requests).toEqual([])
})

test('after the user has left the sign-in page, it opens again only when they tap something or go to another page', async () => {
  serve(() => ok('data'))
  const leaveSignIn = async (call: Promise<unknown>, times: number) => {
    await vi.waitFor(() => expect(signInPages()).toBe(times))
    EventBus.emit('LOGIN_COMPLETE', false)
    await expect(call).rejects.toThrow(Abandoned)
  }
  useAppStore().passFromShortcut = true
  await leaveSignIn(get.value('/a'), 1)
  // The next sign-in has another reason.
  expect(useAppStore().passFromShortcut).toBe(false)
  await expect(get.value('/by-itself')).rejects.toThrow(Abandoned)
  expect(signInPages()).toBe(1)
  dispatchEvent(new Event('click'))
  await leaveSignIn(get.value('/tapped'), 2)
  here.value = { address: '/another-page' }
  await leaveSignIn(get.value('/a'), 3)
})

test('the sign-in page moves above a page that a link has opened over it, unless guests can read that page', async () => {
  serve(() => ok('data'))
  vi.mocked(pageStack).mockReturnValue([{ address: '/pages/login/login' } as Page])
  const calls = ['privacy', 'robot'].map((type) => {
    const address = `/pages/tabbar/general/protocol?type=${type}`
    here.value = { address }
    return get.value(address)
  })
  expect(raisePage).toHaveBeenCalledOnce()
  signIn('ann')
  EventBus.emit('LOGIN_COMPLETE', true)
  await Promise.all(calls)
})

test('if a link prevents the sign-in page from opening, it opens afterwards', async () => {
  serve(() => ok('data'))
  vi.mocked(pushPage).mockResolvedValueOnce(false)
  const call = get.value('/a')
  await vi.waitFor(() => expect(signInPages()).toBe(2))
  signIn('ann')
  EventBus.emit('LOGIN_COMPLETE', true)
  expect(await call).toBe('data')
})

test("a user who goes back while the sign-in page opens isn't asked to sign in", async () => {
  serve(() => ok('data'))
  vi.mocked(pushPage).mockImplementationOnce(async () => {
    here.value = { address: '/page-below' }
    return false
  })
  await expect(get.value('/a')).rejects.toThrow(Abandoned)
  expect(signInPages()).toBe(1)
})

test('if the sign-in page fails to open, the next request opens it again', async () => {
  serve(() => ok('data'))
  vi.mocked(pushPage).mockRejectedValueOnce(new Error('offline'))
  await expect(get.value('/a')).rejects.toThrow('offline')
  const next = get.value('/a')
  await vi.waitFor(() => expect(signInPages()).toBe(2))
  signIn('ann')
  EventBus.emit('LOGIN_COMPLETE', true)
  expect(await next).toBe('data')
})

test('several requests with an expired token wait for one renewal', async () => {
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

test('a request that is refused with every token fails after three renewals, without a message', async () => {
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
  expect(signInPages()).toBe(0)
})

test.each([
  ['network', new HttpFailure('request:fail timeout'), '网络不佳'],
  ['service', { statusCode: 503, data: '<html>' }, '出错了'],
])('if the %s is down during a token renewal, the user stays signed in', async (_, outage, message) => {
  signIn('ann')
  serve(({ path }) => (path.endsWith('/renewToken') ? outage : { statusCode: 401 }))
  await expect(get.value('/a')).rejects.toBeDefined()
  await vi.waitFor(() => expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: message }))
  expect(getAccessToken()).toBe('ann-1')
  expect(signInPages()).toBe(0)
})

test('after a refused renewal, the same user signs in again and continues at the same site', async () => {
  signIn('ann')
  const requests = serve(({ path, token }) => {
    if (path.endsWith('/renewToken')) return { statusCode: 200, data: { code: '400100' } }
    return token === 'ann-1' ? { statusCode: 401 } : ok('done')
  })
  await getUserInfo()
  const call = post.value('/a')
  await vi.waitFor(() => expect(signInPages()).toBe(1))
  await setToken({ access_token: 'ann-2', refresh_token: 'ann-r2', lbsId: '2001' })
  EventBus.emit('LOGIN_COMPLETE', true)
  expect(await call).toBe('done')
  expect(requests.filter(({ url }) => url.endsWith('/a'))).toHaveLength(2)
  expect(changeLbsAfterLogin).not.toHaveBeenCalled()
  expect(startOver).not.toHaveBeenCalled()
})

test.each([
  ['another user', ok({ id: 'bob' }), {}, undefined],
  ["a user who can't be identified", { statusCode: 503 }, {}, undefined],
  ['a new user', ok({ id: 'bob' }), { isNewUser: true }, PROFILE_FORM],
] as const)('when %s signs in, the app restarts and drops waiting requests', async (...given) => {
  const [, answer, signedIn, address] = given
  signIn('ann')
  await getUserInfo()
  removeToken()
  const requests = serve(() => answer)
  const form = post.value('/phone')
  await vi.waitFor(() => expect(signInPages()).toBe(1))
  void setToken({ access_token: 'bob-1', refresh_token: 'bob-r', lbsId: '2001', ...signedIn })
  await vi.waitFor(() => expect(startOver).toHaveBeenCalledExactlyOnceWith(address))
  EventBus.emit('LOGIN_COMPLETE', false)
  await expect(form).rejects.toThrow(Abandoned)
  expect(requests.map(({ url }) => url).filter((url) => url.endsWith('/phone'))).toEqual([])
  expect(secureStorage.read('ACCESS_TOKEN_V2')).toBe('bob-1')
  expect(changeLbsAtNextStart).toHaveBeenCalledWith('2001')
})

test("a user who signs out during a token renewal isn't asked to sign in again", async () => {
  signIn('ann')
  serve(({ path }) => {
    if (!path.endsWith('/renewToken')) return { statusCode: 401 }
    clearTokenAfterLogout()
    return renewed
  })
  await expect(get.value('/a')).rejects.toThrow(Abandoned)
  expect(getAccessToken()).toBe('')
  expect(signInPages()).toBe(0)
})

test.each(['300000', '010009'])(
  'a user whose session has ended (%s) can sign out without signing in first',
  async (code) => {
    signIn('ann')
    localStorage.setItem('VIPIntegral', '{}')
    serve(() => ({ statusCode: 200, data: { code } }))
    await logout()
    expect(getAccessToken()).toBe('')
    expect(localStorage.getItem('VIPIntegral')).toBeNull()
    expect(signInPages()).toBe(0)
  },
)

test('a response for one user is ignored after another one has signed in', async () => {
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

test("without a network, requests return their cached responses, and the user's record stays", async () => {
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

test("an invalid site id from a link doesn't prevent requests", async () => {
  useAppStore().setLbsId('站点\n')
  const requests = serve(() => ok('data'))
  await get.value('/a', undefined, { requireLogin: false })
  expect(requests[0]?.header?.lbsId).toMatch(/^[!-~]+$/)
})

test("the user's record stays visible while it loads again", async () => {
  signIn('ann')
  serve(() => ok(''))
  await getUserInfo()
  const load = getUserInfo()
  expect(useAppStore().userInfo).toMatchObject({ loading: true, data: { id: 'ann' } })
  await load
})

test("functions that require the user's record wait until it is loaded, and fail if it can't be", async () => {
  signIn('ann')
  vi.mocked(http).mockRejectedValue(new HttpFailure('request:fail net::ERR_FAILED'))
  await expect(requireUser()).rejects.toThrow('出错了')
  const requests = serve(() => ok(''))
  void getUserInfo()
  expect(await requireUser()).toMatchObject({ id: 'ann' })
  expect(requests).toHaveLength(1)
})

/** Changes the tokens as another tab does. */
function inAnotherTab(entries: Record<string, string | undefined>): void {
  for (const [key, value] of Object.entries(entries)) {
    if (value === undefined) secureStorage.remove(key)
    else void secureStorage.write({ [key]: value })
    // This tab may be notified after each entry.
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

  test('a token that was renewed there is used here, too', () => {
    inAnotherTab({ ACCESS_TOKEN_V2: 'ann-2' })
    expect(getAccessToken()).toBe('ann-2')
    expect(restart).not.toHaveBeenCalled()
  })

  test('this tab restarts when the user signs out there', () => {
    inAnotherTab({ ACCESS_TOKEN_V2: undefined, REFRESH_TOKEN_V2: undefined, LOGIN_TYPE_V2: undefined })
    // Without its tokens, the session may just have expired.
    expect(restart).not.toHaveBeenCalled()
    inAnotherTab({ SESSION_USER: undefined })
    expect(restart).toHaveBeenCalledOnce()
  })

  test("when another user signs in there, this tab doesn't use or end their session, and restarts", async () => {
    signInElsewhere('bob')
    expect(getAccessToken()).toBe('ann-1')
    serve(() => ({ statusCode: 200, data: { code: '300001' } }))
    await expect(get.value('/a')).rejects.toMatchObject({ code: '300001' })
    expect(secureStorage.read('ACCESS_TOKEN_V2')).toBe('bob-2')
    inAnotherTab({ SESSION_USER: 'bob' })
    expect(restart).toHaveBeenCalledOnce()
  })

  test('requests that wait for a sign-in continue when the same user signs in there', async () => {
    removeToken()
    serve(({ token }) => ok(token))
    const call = post.value('/a')
    await vi.waitFor(() => expect(signInPages()).toBe(1))
    signInElsewhere('ann')
    expect(useAppStore().isLogin).toBe(false)
    inAnotherTab({ SESSION_USER: 'ann' })
    expect(await call).toBe('ann-2')
    expect(restart).not.toHaveBeenCalled()
  })
})
