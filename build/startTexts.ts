import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Plugin } from 'vite'

type Texts = { [name: string]: Texts | string }

const FOLDER = join(import.meta.dirname, '../src/lang')
const PLACEHOLDER = '__START_TEXTS__'

/** Keeps the app's first script small: it contains only the texts that it uses. The others load with the first page. */
export function startTexts(): Plugin {
  return {
    name: 'start-texts',
    apply: 'build',
    load: (id) => (id === `${FOLDER}/startTexts.ts` ? `export default JSON.parse(${PLACEHOLDER})` : null),
    renderChunk(code) {
      if (!code.includes(PLACEHOLDER)) return null
      const texts = JSON.parse(readFileSync(`${FOLDER}/zh.json`, 'utf8')) as Texts
      return code.replace(PLACEHOLDER, () => JSON.stringify(JSON.stringify(textsUsedIn(code, texts))))
    },
  }
}

/**
 * Returns the texts and groups whose keys appear in the code. The code may have only the beginning of a key, such as
 * `a.type${number}`: then it returns all texts whose keys begin like this.
 */
export function textsUsedIn(code: string, texts: Texts): Texts {
  const named: Texts = {}
  for (const [key] of code.matchAll(/\w+(\.\w+)+/g)) {
    const path = key.split('.')
    const beginning = path.pop()!
    let from: Texts | string | undefined = texts
    for (const name of path) from = typeof from === 'object' ? from[name] : undefined
    if (typeof from !== 'object') continue
    const names = Object.keys(from).filter((name) => name.startsWith(beginning))
    if (names.length === 0) continue
    let to = named
    for (const name of path) to = (to[name] ??= {}) as Texts
    for (const name of names) to[name] = from[name]!
  }
  return named
}
