import type { Shape } from './shapes'
import type { StorageKey } from './storageKeys'

/** Values that couldn't be stored, as JSON. They are available until the app ends. */
const unkept = new Map<string, string>()

/** Prefixes of keys whose values can be loaded again. */
const expendable = new Set<string>()

/**
 * Stores values across starts. Records, numbers and texts are returned as they were. Nothing here throws: a browser may
 * refuse storage, and a phone may be full.
 */
export const storage = {
  read,

  /** The value can be read immediately. Returns true if it is stored for the next start. */
  write(key: StorageKey, value: unknown): boolean {
    const text = JSON.stringify(value)
    if (text === undefined) {
      storage.remove(key)
      return true
    }
    const isKept = keep(key, text) || (makeRoom() && keep(key, text))
    if (isKept) unkept.delete(key)
    else unkept.set(key, text)
    return isKept
  },

  remove(key: string): void {
    unkept.delete(key)
    attempt(() => localStorage.removeItem(key))
  },

  keys(): string[] {
    return [...new Set([...unkept.keys(), ...(attempt(() => Object.keys(localStorage)) ?? [])])]
  },

  /** Values whose keys have this prefix are deleted first when the storage is full. */
  setExpendable(prefix: string): void {
    expendable.add(prefix)
  },
}

/** Returns undefined if there is no value, or if it doesn't have the expected shape. */
function read(key: string): unknown
function read<Value>(key: string, fits: Shape<Value>): Value | undefined
function read(key: string, fits: Shape<unknown> = (value): value is unknown => value !== null): unknown {
  const text = unkept.get(key) ?? attempt(() => localStorage.getItem(key))
  const value = text ? attempt<unknown>(() => JSON.parse(text)) : undefined
  return fits(value) ? value : undefined
}

function keep(key: string, text: string): boolean {
  return attempt(() => (localStorage.setItem(key, text), true)) ?? false
}

/** Returns false if there was nothing to delete. */
function makeRoom(): boolean {
  const dropped = storage.keys().filter((key) => [...expendable].some((prefix) => key.startsWith(prefix)))
  for (const key of dropped) storage.remove(key)
  return dropped.length > 0
}

/** Stores texts for this tab only. They survive a reload. */
export const tabStorage = {
  read: (key: string) => attempt(() => sessionStorage.getItem(key)),

  /** Returns true if the text will survive a reload. */
  write: (key: string, text: string) => attempt(() => (sessionStorage.setItem(key, text), true)) ?? false,

  remove: (key: string) => attempt(() => sessionStorage.removeItem(key)),
}

function attempt<Result>(step: () => Result): Result | undefined {
  try {
    return step()
  } catch {
    return undefined
  }
}
