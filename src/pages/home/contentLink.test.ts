import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import type { LinkInfo, WaterfallItem } from '@/apis/cms'
import { navigationHere } from '@/app/routing/navigation'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import type { CustomerUser } from '@/store/records'
import { redirectToMpInApp } from '@/utils/miniProgram'
import { destinationOf } from './contentLink'

vi.mock('@/app/routing/navigation', async (load) => {
  const openAddress = vi.fn()
  return { ...(await load<object>()), navigationHere: () => ({ openAddress }) }
})
vi.mock('@/utils/miniProgram')

const { openAddress } = navigationHere()
const source = { source_type: '首页', source_id: 'banner_04_01', source_name: 'banner' }
const SOURCE = 'source_type=%E9%A6%96%E9%A1%B5&source_id=banner_04_01&source_name=banner'

const shop = {
  linkType: 'wxMini',
  link: '/order?who={openid}&phone={mobile}&card={vipcode}&again={openid}',
  appid: 'wx1',
  originalId: 'gh1',
  wxMiniIsExternal: true,
} as const

beforeEach(() => {
  localStorage.clear()
  setActivePinia(createPinia())
})

const item = (fields: Partial<WaterfallItem>) => ({ name: '券', title: '', ...fields }) as WaterfallItem

test.each<[what: string, content: LinkInfo | WaterfallItem, address: string | undefined]>([
  [
    'an article',
    { linkType: 'detailPage', link: '12' },
    `/pages/common/rich-text/rich-text?adId=12&cms=v2&${SOURCE}`,
  ],
  ['a page', { linkType: 'custom', link: '/pages/a' }, `/pages/a?${SOURCE}`],
  ['a page with fields', { linkType: 'coupon', link: '/pages/a?b=c' }, `/pages/a?b=c&${SOURCE}`],
  [
    'a site of the web',
    { linkType: 'custom', link: 'https://velmora.example/?a=1&b=2' },
    `/pages/common/webview/webview?url=https%3A%2F%2Fvelmora.example%2F%3Fa%3D1%26b%3D2&${SOURCE}`,
  ],
  [
    'a page by its address in the web',
    { linkType: 'custom', link: `${location.href.split('#')[0]}#/pages/a?b=%2F` },
    `/pages/a?b=%2F&${SOURCE}`,
  ],
  ['an empty link', { linkType: 'custom', link: '' }, undefined],
  ['a video that also has a link', { linkType: 'wxChannelsVideo', link: '/a', feedId: '1' }, undefined],
  [
    'an article of the waterfall',
    item({ type: 'detailPage', id: '7' }),
    `/pages/common/rich-text/rich-text?adId=7&cms=v2&${SOURCE}`,
  ],
  [
    'a coupon',
    item({ type: 'coupon', detail: { pagePath: '/pages/c?id=1' } as WaterfallItem['detail'] }),
    `/pages/c?id=1&${SOURCE}`,
  ],
  [
    'a coupon that is gone',
    item({ type: 'coupon', detail: { pagePath: '/c', couponStatus: -1 } as WaterfallItem['detail'] }),
    undefined,
  ],
])('a tap on %s opens the right address, if any', async (_, content, address) => {
  await destinationOf(content).open?.(source)
  expect(vi.mocked(openAddress).mock.calls).toEqual(address ? [[address]] : [])
})

test("a mini program receives the user's data, and nothing about a guest", async () => {
  const store = useAppStore()
  storage.write('VIPIntegral', { vipcode: 'V 1' })
  const path = async () => {
    await destinationOf(shop).open?.(source)
    return vi.mocked(redirectToMpInApp).mock.lastCall?.[0].path
  }
  expect(await path()).toBe('/order?who=&phone=&card=&again=')

  store.isLogin = true
  store.userInfo = { loading: false, data: { openId: 'o1', phoneNumber: '138' } as CustomerUser }
  expect(await path()).toBe('/order?who=o1&phone=138&card=V%201&again=o1')
})

test('only marked mini programs and complete videos open, and all taps are reported', () => {
  const closed = destinationOf({ ...shop, wxMiniIsExternal: false, title: 'Shop' })
  expect(closed).toEqual({ target: shop.link, title: 'Shop', open: undefined })

  const video = { linkType: 'wxChannelsVideo', link: '', channelId: 'c1' } as const
  expect(destinationOf(video).open).toBeUndefined()
  void destinationOf({ ...video, feedId: 'export/f1' }).open?.(source)
  expect(vi.mocked(redirectToMpInApp).mock.lastCall?.[0].path).toBe(
    '/pages/tabbar/home/home?finderUserName=c1&feedId=export/f1',
  )
})
