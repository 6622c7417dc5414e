import type { Shape } from './shapes'

/** What couldn't be kept for the next start, as texts. It serves until the app ends. */
const unkept = new Map<string, string>()

/** Beginnings of keys whose values only save time. */
const expendable = new Set<string>()

/**
 * Key-value storage that outlives the app's process. Records, numbers and texts come back as they were. Nothing here
 * throws: a browser may refuse storage, and a phone may be full.
 */
export const storage = {
  read,

  /** The value is readable at once. Answers whether it will outlast the app. */
  write(key: string, value: unknown): boolean {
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

  /** Keys that begin so are the first to go when the storage is full. */
  setExpendable(prefix: string): void {
    expendable.add(prefix)
  },
}

/** A key that holds nothing, or nothing of the shape asked for, gives `undefined`. */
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

/** Answers whether there was anything to drop. */
function makeRoom(): boolean {
  const dropped = storage.keys().filter((key) => [...expendable].some((prefix) => key.startsWith(prefix)))
  for (const key of dropped) storage.remove(key)
  return dropped.length > 0
}

/** Texts for this tab alone, also after it has started anew. */
export const tabStorage = {
  read: (key: string) => attempt(() => sessionStorage.getItem(key)),

  /** Answers whether the text will outlast a new start. */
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
