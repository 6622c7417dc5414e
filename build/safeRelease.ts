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

/** Hosts with content that isn't the app's own. Scripts in it must not be able to read the app's storage. */
const FOREIGN: (keyof Hosts)[] = ['bucket', ...PARTNERS]

/** Stops the build of a release if its settings would let foreign content read the users' sessions. */
export function safeRelease(): Plugin {
  return {
    name: 'safe-release',
    apply: (_, { command, mode }) => command === 'build' && mode === 'prod',
    buildStart() {
      const names = unsafeHosts(HOSTS.prod)
      if (names.length > 0) {
        const needed = 'need https addresses of their own, apart from the app and its services'
        this.error(
          `In src/environment/settings.ts these hosts of stage "prod" ${needed}: ${names.join(', ')}`,
        )
      }
    },
  }
}

/**
 * Returns the hosts with foreign content that lack https or may be on the app's origin. A relative address is always on it. The origins of the services count as the app's, because most deployments serve both under one address.
 */
export function unsafeHosts(hosts: Hosts): string[] {
  const at = (name: keyof Hosts) => new URL(hosts[name], 'app://own')
  const services = [at('apiManagement').origin, at('gateway').origin]
  return FOREIGN.filter((name) => at(name).protocol !== 'https:' || services.includes(at(name).origin))
}

/** Sites on these origins may ask for the phone's camera and position. */
export const partnerOrigins = (hosts: Hosts) => [
  ...new Set(PARTNERS.map((name) => new URL(hosts[name]).origin)),
]
