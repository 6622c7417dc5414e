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
        const needed = 'need https addresses of their own, apart from the app and its services'
        this.error(
          `In src/environment/settings.ts these hosts of stage "prod" ${needed}: ${names.join(', ')}`,
        )
      }
    },
  }
}

/** An address without a host is one on the app's own origin. So are the services, as a rule. */
export function sharedHosts(hosts: Hosts): string[] {
  const at = (name: keyof Hosts) => new URL(hosts[name], 'app://own')
  const services = [at('apiManagement').origin, at('gateway').origin]
  return FOREIGN.filter((name) => at(name).protocol !== 'https:' || services.includes(at(name).origin))
}

/** Whose sites may ask the user for his phone's camera and position. */
export const partnerOrigins = (hosts: Hosts) => [
  ...new Set(PARTNERS.map((name) => new URL(hosts[name]).origin)),
]
