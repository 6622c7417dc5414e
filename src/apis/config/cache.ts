import { sha1 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { environment } from '@/environment'
import { isNumber, isText, recordOf } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { isPlainRecord } from '@/utils/records'
import { addressOf, type Call } from './call'
import { sessionUser } from './tokens'

/** Only the whole list is cached, not the results of searches. */
const CITIES = '/hive-view/v1/hiveas/v2/cities'

/** Paths of requests whose last successful response is used while the network or the gateway is down. */
const CACHED_URL_PREFIXES = [
  '/profile/v1/customer/users/current',
  '/hive-view/v1/hiveas/lbs',
  '/hive-view/v1/hiveas/v2/brands',
  '/hive-view/v1/hiveas/brand',
  '/hive-view/v1/hiveas/v2/building/list/',
  '/hive-view/v1/building/list/',
  '/profile/v1/customer/agreemen/checkUserAgreementVersion',
  '/points/v1/auto_points/entry/verify',
  '/profile/v1/customer/lbs/common',
  '/ibms-adaptor/v1/weather',
  '/robot-integration/v1/point/user',
  '/cms/v2/customized-page',
  CITIES,
]

/** The response depends on the site in the request's header. */
const SITE_CHECK = '/points/v1/auto_points/entry/verify'

const KEY_PREFIX = 'zCA_'
const LIFETIME = 3_600_000

interface CachedResponse {
  res: unknown
  for: string
  at: number
  /** The response belongs to the user and is deleted when they sign out. */
  isPersonal: boolean
}

const isEntry = recordOf<CachedResponse>({ for: isText, at: isNumber })

storage.setExpendable(KEY_PREFIX)

/** Stores the response of a request, if that kind of request is cached. */
export function setCache(call: Call, answer: unknown): void {
  // The request that loads the current user may finish before the user's id is known.
  const tellsUser = call.config.isGetUserInfo && isPlainRecord(answer)
  const user = tellsUser ? String(answer.id) : sessionUser()
  if (!isCached(call, user)) return
  const text = keyText(call, user)
  const entry: CachedResponse = {
    res: answer,
    for: text,
    at: Date.now(),
    isPersonal: call.config.requireLogin,
  }
  storage.write(storageKey(text), entry)
}

export function getCache(call: Call): unknown {
  if (call.config.isFresh) return undefined
  const user = sessionUser()
  return isCached(call, user) ? storage.read(storageKey(keyText(call, user)), isEntry)?.res : undefined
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
    const entry = storage.read(key, isEntry)
    if (!entry || isGone(entry)) storage.remove(key)
  }
}

/** Nothing is cached before the user's id is known, nor for requests with their own token. */
function isCached({ url, data, config }: Call, user: string): boolean {
  if ((config.requireLogin && !user) || config.header?.Authorization) return false
  if (url.startsWith(CITIES) && isPlainRecord(data) && Object.keys(data).length > 0) return false
  return CACHED_URL_PREFIXES.some((prefix) => addressOf(url).startsWith(environment.api + prefix))
}

function keyText({ method, url, data, form, config }: Call, user: string): string {
  const site = url.startsWith(SITE_CHECK) ? config.header?.lbsId : ''
  return [
    method,
    addressOf(url),
    JSON.stringify(data ?? {}),
    form,
    config.requireLogin ? user : '',
    site,
  ].join(' ')
}

const storageKey = (text: string) => `${KEY_PREFIX}${bytesToHex(sha1(utf8ToBytes(text)))}` as const
