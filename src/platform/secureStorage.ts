import { openTable, settled } from './database'
import { isText, recordOf } from './shapes'
import { storage } from './storage'

// Secrets are stored encrypted, under keys with this prefix. The encryption key stays in the browser's key store;
// scripts can use it, but not read it.
const PREFIX = 'secure:'
const ALGORITHM = 'AES-GCM'

const isSealed = recordOf({ iv: isText, text: isText })
type Sealed = { iv: string; text: string }

const secrets = new Map<string, string>()
const sealedKeys = () => storage.keys().filter((key) => key.startsWith(PREFIX))

/** Decrypts all secrets into memory, so that they can be read synchronously. */
export async function openSecureStorage(): Promise<void> {
  const keys = sealedKeys()
  if (keys.length > 0) await readSecrets(keys)
}

let latestReading = 0
/** Settles when everything that was written is stored. */
let written: Promise<unknown> = Promise.resolve()

/** Reads the stored secrets again. Returns true if any has changed. Values written meanwhile are newer and stay. */
async function readSecrets(keys: readonly string[]): Promise<boolean> {
  latestReading += 1
  const reading = latestReading
  await written
  const before = new Map(secrets)
  // Without the encryption key, the stored values are kept: the next start may be able to read them. Values that this
  // key can't decrypt are deleted.
  if (!(await sealingKey().catch(() => undefined))) return false
  const found = await Promise.all(
    keys.map(async (key) => {
      const sealed = storage.read(key, isSealed)
      return { key, sealed, secret: sealed && (await unseal(sealed).catch(() => undefined)) }
    }),
  )
  if (reading !== latestReading) return false
  let hasChanged = false
  for (const { key, sealed, secret } of found) {
    const name = key.slice(PREFIX.length)
    const known = secrets.get(name)
    if (known !== before.get(name)) continue
    hasChanged ||= known !== secret
    if (secret !== undefined) secrets.set(name, secret)
    else if (sealed) secureStorage.remove(name)
    // Only deleted from memory: another tab may be writing the value at this moment.
    else secrets.delete(name)
  }
  return hasChanged
}

export const secureStorage = {
  read(key: string): string | undefined {
    return secrets.get(key)
  },

  /**
   * The values can be read immediately. Resolves with true when they are stored for the next start. Callers that must
   * not lose them in a reload have to wait.
   */
  write(values: Readonly<Record<string, string>>): Promise<boolean> {
    for (const [key, value] of Object.entries(values)) secrets.set(key, value)
    const storing = store(values)
    written = Promise.all([written, storing])
    return storing
  },

  remove(...keys: string[]): void {
    for (const key of keys) {
      secrets.delete(key)
      storage.remove(PREFIX + key)
    }
  },
}

/** Writes all values together, so that other tabs don't see half of them. */
async function store(values: Readonly<Record<string, string>>): Promise<boolean> {
  const sealed = await Promise.all(
    Object.entries(values).map(async ([key, value]) => {
      return { key, value, record: await seal(value).catch(() => undefined) }
    }),
  )
  let areStored = true
  for (const { key, value, record } of sealed) {
    // A later call may have changed the value while this one was encrypting.
    if (secrets.get(key) !== value) continue
    areStored = !!record && storage.write(`${PREFIX}${key}`, record) && areStored
  }
  return areStored
}

const listeners = new Set<() => void>()

/**
 * Calls the listener when another tab has changed secrets, once for values that were written together.
 * `secureStorage.read` already returns the new values. Returns a function that stops listening.
 */
export function onSecretsChanged(listener: () => void): () => void {
  if (listeners.size === 0) addEventListener('storage', followOtherTabs)
  listeners.add(listener)
  return () => listeners.delete(listener)
}

async function followOtherTabs({ key }: StorageEvent): Promise<void> {
  // Without a key, all storage was cleared.
  if (key !== null && !key.startsWith(PREFIX)) return
  const known = [...secrets.keys()].map((name) => PREFIX + name)
  if (!(await readSecrets([...new Set([...sealedKeys(), ...known])]))) return
  for (const listener of listeners) listener()
}

async function seal(text: string): Promise<Sealed | undefined> {
  const key = await sealingKey()
  if (!key) return undefined
  const iv = crypto.getRandomValues(new Uint8Array(12))
  const sealed = await crypto.subtle.encrypt({ name: ALGORITHM, iv }, key, new TextEncoder().encode(text))
  return { iv: toBase64(iv), text: toBase64(new Uint8Array(sealed)) }
}

async function unseal({ iv, text }: Sealed): Promise<string | undefined> {
  const key = await sealingKey()
  if (!key) return undefined
  const opened = await crypto.subtle.decrypt({ name: ALGORITHM, iv: fromBase64(iv) }, key, fromBase64(text))
  return new TextDecoder().decode(opened)
}

let keyRequest: Promise<CryptoKey | undefined> | undefined

/** Pages served without TLS have no encryption. Secrets are then only kept in memory. */
function sealingKey(): Promise<CryptoKey | undefined> {
  keyRequest ??= (window.isSecureContext ? loadKey() : Promise.resolve(undefined)).catch((error: unknown) => {
    keyRequest = undefined
    throw error
  })
  return keyRequest
}

async function loadKey(): Promise<CryptoKey> {
  const keys = await openTable('velmora-keys', 'keys')
  const known: unknown = await settled(keys('readonly').get('sealing'))
  if (known) return known as CryptoKey
  const fresh = await crypto.subtle.generateKey({ name: ALGORITHM, length: 256 }, false, [
    'encrypt',
    'decrypt',
  ])
  // Another tab may have created a key first. Then both use that one.
  const shared = keys('readwrite')
  const earlier: unknown = await settled(shared.get('sealing'))
  if (earlier) return earlier as CryptoKey
  await settled(shared.put(fresh, 'sealing'))
  return fresh
}

function toBase64(bytes: Uint8Array): string {
  return btoa(String.fromCharCode(...bytes))
}

function fromBase64(text: string): Uint8Array<ArrayBuffer> {
  return Uint8Array.from(atob(text), (character) => character.charCodeAt(0))
}
