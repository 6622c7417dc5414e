import { beforeEach, expect, test, vi } from 'vitest'
import { type PageOptions } from './pages'
import { startPages } from './pages/stack'
import { Analytics, Monitoring, Reporter } from './reports'

const sent: Record<string, unknown>[] = []

beforeEach(() => {
  sent.length = 0
  localStorage.clear()
  vi.spyOn(navigator, 'sendBeacon').mockImplementation((_, batch) => {
    sent.push(...(JSON.parse(batch as string) as typeof sent))
    return true
  })
})

test('every page view has its own id, and events name the user and the campaign', async () => {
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
    onLoadFailed: async () => () => {},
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

test('a failed batch delays neither the app nor the next reports', () => {
  vi.mocked(navigator.sendBeacon).mockImplementationOnce(() => {
    throw new TypeError('Beacons can only be sent over HTTP(S)')
  })
  const reporter = new Reporter(() => '/reports')
  for (let call = 0; call < 150; call += 1) reporter.add({ call })
  dispatchEvent(new Event('pagehide'))
  expect(sent).toHaveLength(50)
})

test("batches respect the browser's size limit, and a report that is too large is sent another way", () => {
  const ways: string[] = []
  const note = (way: string, batch: unknown) =>
    ways.push(`${way} ${(JSON.parse(batch as string) as unknown[]).length}`)
  vi.mocked(navigator.sendBeacon).mockImplementation((address, batch) => {
    const isTaken = new TextEncoder().encode(batch as string).length <= 65_536
    if (isTaken && address === '/large') note('beacon', batch)
    return isTaken
  })
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (_, options) => {
    note('fetch', options?.body)
    return new Response()
  })
  const reporter = new Reporter(() => '/large')
  for (const letters of [9000, 9000, 9000, 30_000]) reporter.add({ text: '报'.repeat(letters) })
  dispatchEvent(new Event('pagehide'))
  expect(ways).toEqual(['beacon 2', 'beacon 1', 'fetch 1'])
})
