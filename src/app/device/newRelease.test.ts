import { beforeEach, expect, test, vi } from 'vitest'
import { restartAt } from '@/platform/pages'
import { findNewRelease } from './newRelease'

vi.mock('@/platform/pages')

/** Lets the server return the app's page with this main script. */
const serve = (script: string) => vi.stubGlobal('fetch', async () => new Response(pageWith(script)))
/** The simulated browser would try to load a module. */
const pageWith = (script: string) => `<script type="text/plain" src="${script}"></script>`

const OLD = '/assets/index-00000001.js'
const NEW = '/assets/index-00000002.js'
const NEWEST = '/assets/index-00000003.js'

beforeEach(() => {
  sessionStorage.clear()
  document.head.innerHTML = pageWith(OLD)
})

test('the app restarts once for each release that is newer than the running one', async () => {
  const restart = async (script: string) => {
    serve(script)
    await (
      await findNewRelease()
    )?.('/pages/account/setup')
  }
  await restart(OLD)
  expect(restartAt).not.toHaveBeenCalled()
  await restart(NEW)
  await restart(NEW)
  expect(restartAt).toHaveBeenCalledExactlyOnceWith('/pages/account/setup')
  // Servers with different releases take turns.
  for (const script of [NEWEST, NEW, NEWEST]) await restart(script)
  expect(restartAt).toHaveBeenCalledTimes(2)
})

test('without a network, or behind the page of a Wi-Fi, there is no newer release', async () => {
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
  expect(await findNewRelease()).toBeUndefined()
  vi.stubGlobal('fetch', async () => new Response('<title>Welcome to our Wi-Fi</title>'))
  expect(await findNewRelease()).toBeUndefined()
})
