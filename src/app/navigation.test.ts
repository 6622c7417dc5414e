import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import * as stack from '@/platform/pages'
import { Page } from '@/platform/pages/page'
import { pageKey } from '@/platform/pages/usePage'
import { useAppStore } from '@/store/app'
import { navigationHere, pageAddress, usePageQuery } from './navigation'

vi.mock('@/platform/pages', async (original) => ({
  ...(await original<typeof stack>()),
  pushPage: vi.fn(async () => true),
  replacePage: vi.fn(async () => true),
  showTab: vi.fn(async () => true),
  returnTo: vi.fn(),
  pageStack: vi.fn(() => []),
}))

const { navigateTo, redirectOrBackTo, redirectTo, switchTab } = navigationHere()
const SIGN_IN = '/pages/login/login'

beforeEach(() => {
  setActivePinia(createPinia())
})

test.each([
  ['signed out, gated page', false, () => navigateTo('repair'), 'pushPage', SIGN_IN],
  ['signed out, gated tab', false, () => switchTab('qrcode'), 'pushPage', SIGN_IN],
  ['signed out, gated replacement', false, () => redirectTo('locker'), 'pushPage', SIGN_IN],
  [
    'signed out, opened directly',
    false,
    () => redirectTo('locker/locker'),
    'replacePage',
    '/pages/package-profile/locker/locker',
  ],
  ['signed in, "login" by name', true, () => navigateTo('login'), 'pushPage', SIGN_IN],
  [
    'with a field',
    true,
    () => navigateTo('personalUpdateName', { type: 'nick&name' }),
    'pushPage',
    '/pages/package-profile/personal-detail/personal-update?type=nick%26name',
  ],
] as const)('%s', async (_, isLogin, go, operation, address) => {
  useAppStore().isLogin = isLogin
  await go()
  expect(stack[operation]).toHaveBeenCalledExactlyOnceWith(address, undefined)
})

test("a page reads its fields, also from links that aren't encoded", () => {
  const read = (address: string) => {
    const page = new Page(address, { path: '', title: '' }, {})
    const setup = () => {
      found = usePageQuery('agreement/agreement')
      return () => h('i')
    }
    let found = {}
    createApp({ setup }).provide(pageKey, page).mount(document.createElement('div'))
    return found
  }
  expect(read(pageAddress('memberAgreement', { brandId: '50% 中&?=', lbsId: undefined }))).toEqual({
    type: 'protocol',
    brandId: '50% 中&?=',
  })
  expect(read('/pages/tabbar/general/protocol?brandId=50%&other=1')).toEqual({ brandId: '50%' })
})

test('the user returns to a page that is open in the stack, and another page replaces the last ones', async () => {
  const paths = ['home', 'pages/package-apply/apply-list', 'detail', 'result']
  const pages = paths.map((path) => new Page(`/${path}`, { path, title: '' }, {}))
  vi.mocked(stack.pageStack).mockReturnValue(pages)
  await redirectOrBackTo('application/application-list')
  expect(stack.returnTo).toHaveBeenCalledExactlyOnceWith(pages[1], undefined)
  await redirectOrBackTo('application/application-detail', {}, 2)
  expect(stack.replacePage).toHaveBeenCalledExactlyOnceWith('/pages/package-apply/apply-detail', undefined, 2)
})
