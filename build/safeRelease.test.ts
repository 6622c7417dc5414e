import { expect, test } from 'vitest'
import { HOSTS } from '../src/environment/settings.ts'
import { unsafeHosts } from './safeRelease.ts'

test("partner sites and the bucket must not be on the app's origin, and need https", () => {
  expect(unsafeHosts(HOSTS.prod)).toEqual([])
  const hosts = {
    ...HOSTS.prod,
    apiManagement: 'https://app.example',
    gateway: 'https://gates.example',
    bucket: '/bucket',
    points: 'http://points.example',
    events: 'HTTPS://App.example:443/events',
    lease: 'https://gates.example/lease',
    coupons: 'https://app.example:8443',
  }
  expect(unsafeHosts(hosts)).toEqual(['bucket', 'events', 'points', 'lease'])
  expect(unsafeHosts({ ...HOSTS.prod, apiManagement: '', gateway: '' })).toEqual([])
})
