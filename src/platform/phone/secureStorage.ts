import { SecureStorage } from '@aparajita/capacitor-secure-storage'
import type * as browser from '../secureStorage'
import { storage } from '../storage'

/** The secrets lie in the phone's key store; these are read from it at the start. */
const secrets = new Map<string, string>()

const INSTALLED = 'INSTALLED'

export async function openSecureStorage(): Promise<void> {
  // iPhones keep the secrets of an app that was removed; they are nothing to who installs it again.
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

/** Writes and removals reach the key store in the order in which they were asked for. */
let latest: Promise<unknown> = Promise.resolve()

function inTurn<Result>(step: () => Promise<Result>): Promise<Result | undefined> {
  const done = latest.then(() => attempt(step()))
  latest = done
  return done
}

export const secureStorage: typeof browser.secureStorage = {
  read: (key) => secrets.get(key),

  async write(values) {
    for (const [key, value] of Object.entries(values)) secrets.set(key, value)
    const isStored = await inTurn(async () => {
      for (const [key, value] of Object.entries(values)) await SecureStorage.setItem(key, value)
      return true
    })
    return isStored ?? false
  },

  remove(...keys) {
    for (const key of keys) secrets.delete(key)
    void inTurn(async () => {
      for (const key of keys) await SecureStorage.removeItem(key)
    })
  },
}

/** There are no other tabs. */
export const onSecretsChanged: typeof browser.onSecretsChanged = () => () => {}

/** A key store that can't be read today may be readable at the next start. */
const attempt = <Result>(step: Promise<Result>) => step.catch(() => undefined)
