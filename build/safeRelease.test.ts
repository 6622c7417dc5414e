import { expect, test } from 'vitest'
import { HOSTS } from '../src/environment/settings.ts'
import { sharedHosts } from './safeRelease.ts'

test('a release with partner sites or the bucket beside the app is refused', () => {
  expect(sharedHosts(HOSTS.prod)).toEqual([])
  const events = `${HOSTS.prod.apiManagement}/events`
  const hosts = { ...HOSTS.prod, bucket: '/bucket', points: 'http://points.example', gateway: '', events }
  expect(sharedHosts(hosts)).toEqual(['bucket', 'events', 'points'])
})
