import type { Plugin } from 'vite'
import { HOSTS, type Hosts } from '../src/environment/settings.ts'

/** Their contents come from others, who must not reach what the app stores. */
const FOREIGN: (keyof Hosts)[] = [
  'bucket',
  'consumer',
  'events',
  'specialOffer',
  'coupons',
  'points',
  'feedback',
  'flexibleSpace',
  'lease',
  'questionnaires',
  'survey',
]

/** Refuses to build a release whose settings would give the users' sessions away. */
export function safeRelease(): Plugin {
  return {
    name: 'safe-release',
    apply: (_, { command, mode }) => command === 'build' && mode === 'prod',
    buildStart() {
      const names = sharedHosts(HOSTS.prod)
      if (names.length > 0) {
        this.error(`In a release these hosts need https origins of their own: ${names.join(', ')}`)
      }
    },
  }
}

/** An address without a host is one on the app's own origin. */
export function sharedHosts(hosts: Hosts): string[] {
  return FOREIGN.filter((name) => !hosts[name].startsWith('https://'))
}
