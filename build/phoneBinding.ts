import { existsSync } from 'node:fs'
import { basename, dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const BROWSER = fileURLToPath(new URL('../src/platform', import.meta.url))
const PHONE = join(BROWSER, 'phone')

/** Finds the version for phones of a module in `src/platform`: the file of the same name in `src/platform/phone`. */
function phoneModule(file: string, importer: string): string | undefined {
  const phone = join(PHONE, basename(file))
  // The version for phones may itself import the one for browsers.
  return dirname(file) === BROWSER && importer !== phone && existsSync(phone) ? phone : undefined
}

/** Replaces modules of `src/platform` by their versions for phones. */
export function phoneBinding(): Plugin {
  return {
    name: 'phone-binding',
    enforce: 'pre',
    async resolveId(source, importer, options) {
      if (!importer) return null
      const resolved = await this.resolve(source, importer, { ...options, skipSelf: true })
      return resolved && (phoneModule(resolved.id, importer.split('?')[0]!) ?? resolved)
    },
  }
}
