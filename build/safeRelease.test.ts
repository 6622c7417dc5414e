import { expect, test } from 'vitest'
import { HOSTS } from '../src/environment/settings.ts'
import { sharedHosts } from './safeRelease.ts'

test('a release with partner sites or the bucket beside the app is refused', () => {
  expect(sharedHosts(HOSTS.prod)).toEqual([])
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
  expect(sharedHosts(hosts)).toEqual(['bucket', 'events', 'points', 'lease'])
  expect(sharedHosts({ ...HOSTS.prod, apiManagement: '', gateway: '' })).toEqual([])
})
