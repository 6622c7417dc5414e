import { sha1 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { environment } from '@/environment'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import { addressOf, type Call } from './call'

/** Reads whose last good reply serves while the network or the gateway is down. */
const CACHED_URL_PREFIXES = [
  '/profile/v1/customer/users/current',
  '/hive-view/v1/hiveas/lbs',
  '/hive-view/v1/hiveas/v2/brands',
  '/hive-view/v1/hiveas/v2/building/list/',
  '/profile/v1/customer/agreemen/checkUserAgreementVersion',
  '/points/v1/auto_points/entry/verify',
  '/profile/v1/customer/lbs/common',
  '/ibms-adaptor/v1/weather',
  '/robot-integration/v1/point/user',
  '/cms/v2/content-key-values-by-locale',
  '/cms/v2/customized-page',
  '/hive-view/v1/hiveas/v2/cities',
]

/** Its reply depends on the site that the call's header names. */
const SITE_CHECK = '/points/v1/auto_points/entry/verify'

const KEY_PREFIX = 'zCA_'
const LIFETIME = 3_600_000

interface CachedResponse {
  res: unknown
  for: string
  at: number
  /** The reply was given to the signed-in user and goes with him. */
  isPersonal: boolean
}

/** Keeps the reply of a cached call. A full storage only costs the fallback. */
export function setCache(call: Call, reply: unknown): void {
  if (!isCached(call)) return
  const text = keyText(call)
  const entry: CachedResponse = {
    res: reply,
    for: text,
    at: Date.now(),
    isPersonal: call.config.requireLogin,
  }
  try {
    storage.write(storageKey(text), entry)
  } catch {
    // The next good reply tries again.
  }
}

export function getCache(call: Call): unknown {
  return isCached(call) ? storage.read<CachedResponse>(storageKey(keyText(call)))?.res : undefined
}

export function clearExpiredCacheItems(): void {
  const now = Date.now()
  removeItems(({ at }) => now - at > LIFETIME)
}

export function clearPersonalCacheItems(): void {
  removeItems(({ isPersonal }) => isPersonal)
}

function removeItems(isGone: (entry: CachedResponse) => boolean): void {
  for (const key of storage.keys().filter((name) => name.startsWith(KEY_PREFIX))) {
    const entry = storage.read<CachedResponse>(key)
    if (!entry || isGone(entry)) storage.remove(key)
  }
}

function isCached({ url }: Call): boolean {
  return CACHED_URL_PREFIXES.some((prefix) => addressOf(url).startsWith(environment.api + prefix))
}

function keyText({ method, url, data }: Call): string {
  const site = url.startsWith(SITE_CHECK) ? ` ${useAppStore().lbsId}` : ''
  return `${method} ${addressOf(url)} ${JSON.stringify(data ?? {})}${site}`
}

function storageKey(text: string): string {
  return KEY_PREFIX + bytesToHex(sha1(utf8ToBytes(text)))
}
