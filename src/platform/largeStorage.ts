import { openTable, settled } from './database'
import type { Shape } from './shapes'

const table = () => openTable('velmora-values', 'values')

/** Safari sometimes never answers, when a page was left while it wrote. The start doesn't wait for that. */
const LONGEST_WAIT = 3000
const tooLate = () => new Promise<undefined>((resolve) => setTimeout(resolve, LONGEST_WAIT))

/**
 * For large values that can be had again: browsers read all of `storage` before they give its first value, which
 * every start would wait for. Nothing here rejects: a browser may refuse storage, and a phone may be full.
 */
export const largeStorage = {
  /** A key that holds nothing, or nothing of the shape asked for, gives `undefined`. */
  async read<Value>(key: string, fits: Shape<Value>): Promise<Value | undefined> {
    try {
      const reading = table().then((open) => settled<unknown>(open('readonly').get(key)))
      const value = await Promise.race([reading, tooLate()])
      return fits(value) ? value : undefined
    } catch {
      return undefined
    }
  },

  /** Resolves with whether the value is kept. */
  async write(key: string, value: unknown): Promise<boolean> {
    try {
      await settled((await table())('readwrite').put(value, key))
      return true
    } catch {
      return false
    }
  },
}
