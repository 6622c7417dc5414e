import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import * as pages from '@/platform/pages'
import { useAppStore } from '@/store/app'
import { navigateOrBackTo, navigateTo, redirectTo, switchTab } from './navigation'

vi.mock('@/platform/pages')

const SIGN_IN = '/pages/login/login'

beforeEach(() => {
  vi.clearAllMocks()
  setActivePinia(createPinia())
})

test.each([
  ['signed out, gated page', false, () => navigateTo('repair'), 'navigateTo', SIGN_IN],
  ['signed out, gated tab', false, () => switchTab('qrcode'), 'navigateTo', SIGN_IN],
  ['signed out, gated replacement', false, () => redirectTo('locker'), 'navigateTo', SIGN_IN],
  [
    'signed out, open page',
    false,
    () => navigateTo('space', '', () => false),
    'navigateTo',
    '/pages/package-profile/space/space',
  ],
  ['signed in, "login" by name', true, () => navigateTo('login'), 'navigateTo', SIGN_IN],
  [
    'first query field',
    true,
    () => navigateTo('applyDetail', 'requestId=7'),
    'navigateTo',
    '/pages/package-apply/apply-detail?requestId=7',
  ],
  [
    'further query field',
    false,
    () => navigateTo('tempInvite', 'lbsId=3'),
    'navigateTo',
    '/pages/access/temporary-visitor/temporary-visitor-msg?format=MARKET_OFFICE&type=temporary&lbsId=3',
  ],
  [
    'extra check passes',
    true,
    () => redirectTo('locker', '', async () => 1),
    'redirectTo',
    '/pages/package-profile/locker/locker',
  ],
] as const)('%s', async (_, isLogin, go, operation, address) => {
  useAppStore().isLogin = isLogin
  await go()
  expect(pages[operation]).toHaveBeenCalledExactlyOnceWith(address)
})

test('an extra check that answers nothing keeps a signed-in user where he is', async () => {
  useAppStore().isLogin = true
  await navigateTo('locker', '', async () => undefined)
  expect(pages.navigateTo).not.toHaveBeenCalled()
})

test('a page that is in the stack is returned to', async () => {
  const stack = ['home', 'list', 'detail', 'result'].map((path) => ({ options: { path } }))
  vi.mocked(pages.pageStack).mockReturnValue(stack as unknown as readonly pages.Page[])
  const onNavigateBack = vi.fn()
  await navigateOrBackTo({ url: '/list?from=1', onNavigateBack })
  expect(pages.navigateBack).toHaveBeenCalledExactlyOnceWith(2)
  expect(onNavigateBack).toHaveBeenCalledOnce()
  await navigateOrBackTo({ url: '/other', onNavigateBack })
  expect(pages.navigateTo).toHaveBeenCalledExactlyOnceWith('/other')
  expect(onNavigateBack).toHaveBeenCalledOnce()
})
