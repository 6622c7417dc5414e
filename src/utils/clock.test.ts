import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { computed } from 'vue'
import type { HttpReply } from '@/platform/http'

/** Loaded again for each test, because the module remembers the gateway's time. */
let clock: typeof import('./clock')
let chinaTime: typeof import('./dates').chinaTime

const { TZ } = process.env

async function start(): Promise<void> {
  vi.resetModules()
  clock = await import('./clock')
  ;({ chinaTime } = await import('./dates'))
}

beforeEach(async () => {
  localStorage.clear()
  await start()
})

afterEach(() => {
  vi.useRealTimers()
  process.env.TZ = TZ
})

const phoneShows = (time: string) => vi.useFakeTimers({ now: Date.parse(time) })

const answered = (time: string): HttpReply => ({
  statusCode: 200,
  data: '',
  header: { date: new Date(time).toUTCString() },
})

test.each([
  ['America/Los_Angeles', '2027-03-09T19:04:00Z', '2027-03-10 03:04:00'],
  ['Europe/London', '2027-03-09T23:30:00Z', '2027-03-10 07:30:00'],
  ['Pacific/Auckland', '2027-03-10T03:00:00Z', '2027-03-10 11:00:00'],
  ['Asia/Shanghai', '2027-03-10T03:00:00Z', '2027-03-10 11:00:00'],
])('a phone in %s shows the time in China', (zone, now, shown) => {
  process.env.TZ = zone
  phoneShows(now)
  expect(chinaTime().format('YYYY-MM-DD HH:mm:ss')).toBe(shown)
  expect(clock.momentOf(shown)).toBe(Date.parse(now))
  expect(clock.textOf(clock.momentOf(shown))).toBe(shown)
})

test.each([
  ['2027-03-10 12:00:00', '2027-03-10T04:00:00Z'],
  ['2027-03-10 12:00', '2027-03-10T04:00:00Z'],
  ['2027-03-10', '2027-03-09T16:00:00Z'],
  ['2027-03-10T12:00:00', '2027-03-10T04:00:00Z'],
  ['2027-03-10T12:00:00.000Z', '2027-03-10T12:00:00Z'],
  ['2027-03-10T12:00:00.000+0000', '2027-03-10T12:00:00Z'],
  ['2027-03-10T12:00:00-05:00', '2027-03-10T17:00:00Z'],
])('"%s" is at %s', (text, moment) => {
  expect(clock.momentOf(text)).toBe(Date.parse(moment))
})

test("the hour that the phone's time zone skips in spring counts in China", () => {
  process.env.TZ = 'America/Los_Angeles'
  phoneShows('2027-03-13T18:30:00Z')
  expect(clock.textOf(clock.gatewayTime())).toBe('2027-03-14 02:30:00')
  expect(clock.momentOf('2027-03-14 03:00:00') - clock.momentOf('2027-03-14 02:00:00')).toBe(3600_000)
  expect(chinaTime().format('YYYY-MM-DD')).toBe('2027-03-14')
})

test("the time is the gateway's, even if the phone's clock is wrong or changes", () => {
  const now = () => new Date(clock.gatewayTime()).toISOString().slice(0, 19)
  phoneShows('2027-03-09T08:00:00Z')
  expect(now()).toBe('2027-03-09T08:00:00')

  clock.followClock(answered('2027-03-10T12:00:00Z'))
  vi.advanceTimersByTime(60_000)
  expect(now()).toBe('2027-03-10T12:01:00')

  // A response from a cache, and one without a time.
  clock.followClock(answered('2027-03-10T11:00:00Z'))
  clock.followClock({ statusCode: 200, data: '', header: {} })
  expect(now()).toBe('2027-03-10T12:01:00')

  vi.setSystemTime(Date.parse('2027-03-09T05:00:00Z'))
  vi.advanceTimersByTime(60_000)
  expect(now()).toBe('2027-03-10T12:02:00')

  // A clock that is set forward looks like a phone that has slept. The next response corrects the time.
  vi.setSystemTime(Date.parse('2027-03-12T05:00:00Z'))
  clock.followClock(answered('2027-03-10T12:03:00Z'))
  expect(now()).toBe('2027-03-10T12:03:00')
})

test("the next start corrects the phone's clock before the first response", async () => {
  phoneShows('2027-03-09T12:00:00Z')
  clock.followClock(answered('2027-03-10T12:00:00Z'))
  await start()
  expect(chinaTime().format('YYYY-MM-DD')).toBe('2027-03-10')
})

test('values computed from the current date change after midnight', () => {
  phoneShows('2027-03-09T15:59:00Z')
  const tomorrow = computed(() => chinaTime().add(1, 'day').format('M-D'))
  expect(tomorrow.value).toBe('3-10')
  vi.advanceTimersByTime(120_000)
  clock.renewDay()
  expect(tomorrow.value).toBe('3-11')
})
