import type { Plugin } from 'vite'
import { HOSTS, type Hosts } from '../src/environment/settings.ts'

const PARTNERS: (keyof Hosts)[] = [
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

/** Their contents come from others, who must not reach what the app stores. */
const FOREIGN: (keyof Hosts)[] = ['bucket', ...PARTNERS]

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

/** An address without a host is one on the app's own origin. So are the services, as a rule. */
export function sharedHosts(hosts: Hosts): string[] {
  const { origin } = new URL(hosts.apiManagement, 'https://app')
  return FOREIGN.filter(
    (name) => !hosts[name].startsWith('https://') || new URL(hosts[name]).origin === origin,
  )
}

/** Whose sites may ask the user for his phone's camera and position. */
export const partnerOrigins = (hosts: Hosts) => [
  ...new Set(PARTNERS.map((name) => new URL(hosts[name]).origin)),
]
