import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Plugin } from 'vite'

type Texts = { [name: string]: Texts | string }

const FOLDER = join(import.meta.dirname, '../src/lang')
const PLACE = '__START_TEXTS__'

/** The first script brings the texts that it names itself. All others come with the first page that opens. */
export function startTexts(): Plugin {
  return {
    name: 'start-texts',
    apply: 'build',
    load: (id) => (id === `${FOLDER}/startTexts.ts` ? `export default JSON.parse(${PLACE})` : null),
    renderChunk(code) {
      if (!code.includes(PLACE)) return null
      const texts = JSON.parse(readFileSync(`${FOLDER}/zh.json`, 'utf8')) as Texts
      return code.replace(PLACE, () => JSON.stringify(JSON.stringify(textsNamedIn(code, texts))))
    },
  }
}

/** Texts and whole groups by their keys. Of a key that is put together at run time the code has the beginning. */
export function textsNamedIn(code: string, texts: Texts): Texts {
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
