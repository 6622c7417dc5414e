import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import * as stack from '@/platform/pages'
import { Page } from '@/platform/pages/page'
import { pageKey } from '@/platform/pages/usePage'
import { useAppStore } from '@/store/app'
import { isElsewhere } from '../site/pageSites'
import { navigationHere, pageAddress, usePageQuery } from './navigation'
import { PAGES, type PageName } from './pages'

vi.mock('../site/pageSites', () => ({ isElsewhere: vi.fn(() => false) }))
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

test.each([
  ['application/application-list', {}, 0],
  ['application/application-detail', { requestId: 'a 1' }, 1],
  ['application/application-detail', { requestId: 'a 3' }, undefined],
  // The order was paid after its page had opened.
  ['space/order-detail', { orderNo: '7', status: 'PAID' }, 3],
  ['space/order-detail', { orderNo: '8', status: 'PAID' }, undefined],
] as const)(
  'the user returns to %s with %o, or it replaces the last pages',
  async (name, fields, position) => {
    const open = (page: PageName, fields = {}) =>
      new Page(pageAddress(page, fields), { path: PAGES[page].address, title: '' }, {})
    const pages = [
      open('application/application-list'),
      open('application/application-detail', { requestId: 'a 1', form: 'apply-list' }),
      open('application/application-detail', { requestId: 'a 2' }),
      open('space/order-detail', { orderNo: '7', status: 'TO_BE_PAID' }),
    ]
    vi.mocked(stack.pageStack).mockReturnValue(pages)
    await redirectOrBackTo(name, fields, 2)
    if (position === undefined) {
      expect(stack.replacePage).toHaveBeenCalledExactlyOnceWith(pageAddress(name, fields), undefined, 2)
    } else expect(stack.returnTo).toHaveBeenCalledExactlyOnceWith(pages[position], undefined)
  },
)

test('an open list of another site is no way back: the list of this site opens', async () => {
  vi.mocked(isElsewhere).mockReturnValueOnce(true)
  const list = pageAddress('visitor/invitation-list')
  vi.mocked(stack.pageStack).mockReturnValue([new Page(list, { path: list.slice(1), title: '' }, {})])
  await redirectOrBackTo('visitor/invitation-list')
  expect(stack.replacePage).toHaveBeenCalledExactlyOnceWith(list, undefined, undefined)
})
