import { SecureStorage } from '@aparajita/capacitor-secure-storage'
import type * as browser from '../secureStorage'
import { storage } from '../storage'

/** The secrets are in the phone's key store. This is a copy, read at the start. */
const secrets = new Map<string, string>()

const INSTALLED = 'INSTALLED'

export async function openSecureStorage(): Promise<void> {
  // iPhones keep an app's secrets after it was removed. They must not be used when the app is installed again.
  if (!storage.read(INSTALLED)) {
    await attempt(SecureStorage.clear())
    storage.write(INSTALLED, true)
    return
  }
  const keys = (await attempt(SecureStorage.keys())) ?? []
  await Promise.all(
    keys.map(async (key) => {
      const secret = await attempt(SecureStorage.getItem(key))
      if (secret) secrets.set(key, secret)
    }),
  )
}

/** Changes are sent to the key store one after the other. */
let latest: Promise<unknown> = Promise.resolve()

function enqueue<Result>(step: () => Promise<Result>): Promise<Result | undefined> {
  const done = latest.then(() => attempt(step()))
  latest = done
  return done
}

export const secureStorage: typeof browser.secureStorage = {
  read: (key) => secrets.get(key),

  async write(values) {
    for (const [key, value] of Object.entries(values)) secrets.set(key, value)
    const isStored = await enqueue(async () => {
      for (const [key, value] of Object.entries(values)) await SecureStorage.setItem(key, value)
      return true
    })
    return isStored ?? false
  },

  remove(...keys) {
    for (const key of keys) secrets.delete(key)
    void enqueue(async () => {
      for (const key of keys) await SecureStorage.removeItem(key)
    })
  },
}

/** There are no other tabs. */
export const onSecretsChanged: typeof browser.onSecretsChanged = () => () => {}

/** The key store may be readable again at the next start. */
const attempt = <Result>(step: Promise<Result>) => step.catch(() => undefined)
