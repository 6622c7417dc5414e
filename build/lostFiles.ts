import type { Plugin, Rolldown } from 'vite'

/**
 * Appended to each style sheet, where it is a rule without effect, and to each script, as a comment. A file without it
 * hasn't arrived completely.
 */
const FILE_END = '#file-end{}'

/**
 * Lets `src/platform/appFiles.ts` load the app's scripts and style sheets, because it tries again when one doesn't
 * arrive. Apps on phones have all their files and don't need this.
 */
export function lostFiles(): Plugin {
  let isPhone = false
  let files: Rolldown.OutputBundle = {}
  return {
    name: 'lost-files',
    enforce: 'post',
    config: () => ({
      define: { 'import.meta.env.VITE_FILE_END': JSON.stringify(FILE_END) },
      build: {
        modulePreload: {
          // Not needed, since the app loads its files itself.
          polyfill: false,
          // Adds the imported file, which Vite omits if it has no dependencies. Parts with styles only don't have one.
          resolveDependencies: (file, others, { hostType }) =>
            hostType === 'js' && file in files ? [...new Set([file, ...others])] : others,
        },
      },
    }),
    generateBundle(_, bundle) {
      files = bundle
      for (const file of Object.values(bundle)) {
        if (file.type === 'chunk') file.code += `//${FILE_END}`
        else if (file.fileName.endsWith('.css')) file.source = `${String(file.source)}${FILE_END}`
      }
    },
    /** The same headers as on the server of a release: the browser takes files that it has from its cache. */
    configurePreviewServer({ middlewares }) {
      for (const folder of ['/assets', '/tev/tev-for-consumer/static/img']) {
        middlewares.use(folder, (_, response, next) => {
          response.setHeader('Cache-Control', 'max-age=31536000, immutable')
          // With "Vary: Origin" an import would load the file again, because only imports send the header "Origin".
          response.removeHeader('Vary')
          next()
        })
      }
    },
    configResolved({ plugins }) {
      isPhone = plugins.some(({ name }) => name === 'phone-binding')
    },
    /** Replaces the functions that Vite calls for each `import()`. */
    load(id) {
      if (isPhone || id !== '\0vite/preload-helper.js') return null
      return `
        import { loadPart } from '@/platform/appFiles'
        export const __vitePreload = loadPart
        export const __vitePreloadThunk = async (...part) => (await loadPart(...part))?.()`
    },
  }
}
