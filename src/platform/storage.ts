/** Key-value storage that outlives the app's process. Records, numbers and texts come back as they were. */
export const storage = {
  /** A key that holds nothing, or can't be read, gives `undefined`. */
  read<Value>(key: string): Value | undefined {
    try {
      const text = localStorage.getItem(key)
      return text === null ? undefined : (JSON.parse(text) as Value)
    } catch {
      return undefined
    }
  },

  /** Throws when the value can't be kept (storage full or switched off). */
  write(key: string, value: unknown): void {
    localStorage.setItem(key, JSON.stringify(value))
  },

  remove(key: string): void {
    localStorage.removeItem(key)
  },

  keys(): string[] {
    return Object.keys(localStorage)
  },
}
