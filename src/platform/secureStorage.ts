import { storage } from './storage'

// Secrets lie encrypted under this prefix; the key that opens them stays in the browser's key store,
// from where no script can export it.
const PREFIX = 'secure:'
const ALGORITHM = 'AES-GCM'

type Sealed = { iv: string; text: string }

const secrets = new Map<string, string>()

/** Reads every secret into memory, so that the app can ask for them without waiting. */
export async function openSecureStorage(): Promise<void> {
  const sealedKeys = storage.keys().filter((key) => key.startsWith(PREFIX))
  if (sealedKeys.length === 0) return
  // What can't be opened today may be opened at the next start; only what the key doesn't fit is lost.
  if (!(await sealingKey().catch(() => undefined))) return
  await Promise.all(
    sealedKeys.map(async (key) => {
      const sealed = storage.read<Sealed>(key)
      const secret = sealed && (await unseal(sealed).catch(() => undefined))
      if (secret === undefined) storage.remove(key)
      else secrets.set(key.slice(PREFIX.length), secret)
    }),
  )
}

export const secureStorage = {
  read(key: string): string | undefined {
    return secrets.get(key)
  },

  /** The value is readable at once; it is kept for the next start when the promise resolves. */
  async write(key: string, value: string): Promise<void> {
    secrets.set(key, value)
    const sealed = await seal(value).catch(() => undefined)
    // A later write or remove may have come while this one was encrypting.
    if (sealed && secrets.get(key) === value) storage.write(PREFIX + key, sealed)
  },

  remove(key: string): void {
    secrets.delete(key)
    storage.remove(PREFIX + key)
  },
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

/** Pages served without TLS have no encryption: secrets then live only as long as the page. */
function sealingKey(): Promise<CryptoKey | undefined> {
  keyRequest ??= (window.isSecureContext ? loadKey() : Promise.resolve(undefined)).catch((error: unknown) => {
    keyRequest = undefined
    throw error
  })
  return keyRequest
}

async function loadKey(): Promise<CryptoKey> {
  const database = await settled(
    Object.assign(indexedDB.open('velmora-keys', 1), {
      onupgradeneeded(this: IDBOpenDBRequest) {
        this.result.createObjectStore('keys')
      },
    }),
  )
  const store = (mode: IDBTransactionMode) => database.transaction('keys', mode).objectStore('keys')
  const known = (await settled(store('readonly').get('sealing'))) as CryptoKey | undefined
  if (known) return known
  const fresh = await crypto.subtle.generateKey({ name: ALGORITHM, length: 256 }, false, [
    'encrypt',
    'decrypt',
  ])
  await settled(store('readwrite').put(fresh, 'sealing'))
  return fresh
}

function settled<Result>(request: IDBRequest<Result>): Promise<Result> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })
}

function toBase64(bytes: Uint8Array): string {
  return btoa(String.fromCharCode(...bytes))
}

function fromBase64(text: string): Uint8Array<ArrayBuffer> {
  return Uint8Array.from(atob(text), (character) => character.charCodeAt(0))
}
