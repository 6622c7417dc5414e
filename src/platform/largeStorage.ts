import { openTable, settled } from './database'
import type { Shape } from './shapes'

const table = () => openTable('velmora-values', 'values')

/**
 * In milliseconds. Safari's database sometimes never answers after a page was left while it was writing. The start must
 * not wait for it.
 */
const LONGEST_WAIT = 3000
const tooLate = () => new Promise<undefined>((resolve) => setTimeout(resolve, LONGEST_WAIT))

/**
 * For large values that can be loaded again. Before browsers return the first value of `storage`, they read all of it,
 * so large values there would delay every start. Nothing here rejects: a browser may refuse storage, and a phone may be
 * full.
 */
export const largeStorage = {
  /** Resolves with undefined if there is no value, or if it doesn't have the expected shape. */
  async read<Value>(key: string, fits: Shape<Value>): Promise<Value | undefined> {
    try {
      const reading = table().then((open) => settled<unknown>(open('readonly').get(key)))
      const value = await Promise.race([reading, tooLate()])
      return fits(value) ? value : undefined
    } catch {
      return undefined
    }
  },

  /** Resolves with true if the value was stored. */
  async write(key: string, value: unknown): Promise<boolean> {
    try {
      await settled((await table())('readwrite').put(value, key))
      return true
    } catch {
      return false
    }
  },
}
