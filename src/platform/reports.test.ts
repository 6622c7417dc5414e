import { beforeEach, expect, test, vi } from 'vitest'
import { type PageOptions } from './pages'
import { startPages } from './pages/stack'
import { Analytics, Monitoring } from './reports'

const sent: Record<string, unknown>[] = []

beforeEach(() => {
  sent.length = 0
  localStorage.clear()
  vi.spyOn(navigator, 'sendBeacon').mockImplementation((_, batch) => {
    sent.push(...(JSON.parse(batch as string) as typeof sent))
    return true
  })
})

test('every page view has an id of its own, and events tell whose and from which campaign they are', async () => {
  history.replaceState(null, '', '?utm_source=poster&token=secret#/home?tpName=lift')
  const monitoring = new Monitoring({ imgUrl: '/monitoring' })
  const analytics = new Analytics()
  analytics.configure('/analytics')
  const before = monitoring.getPageviewId()
  analytics.start()
  analytics.start()
  const home: PageOptions = { path: 'home', title: '', tab: true }
  await startPages({
    pages: [home],
    entry: '/home',
    load: async () => ({}),
    broken: {},
    onNotFound: () => {},
    onLoadFailed: () => {},
  })
  expect(monitoring.getPageviewId()).not.toEqual(before)

  analytics.login('u-1')
  analytics.track('repair')
  analytics.logout()
  analytics.track('repair')
  dispatchEvent(new Event('pagehide'))
  const campaign = { utm_source: 'poster', tpName: 'lift' }
  expect(sent.filter(({ event }) => event)).toEqual(
    ['app_launch', 'page_show', 'repair', 'repair'].map((event) =>
      expect.objectContaining({ event, ...campaign }),
    ),
  )
  const [phone, , user, phoneAgain] = sent.filter(({ event }) => event).map(({ distinct_id }) => distinct_id)
  expect([user, phoneAgain]).toEqual(['u-1', phone])
  expect(JSON.stringify(sent)).not.toContain('secret')
})
