import type { Plugin, Rolldown } from 'vite'

/** A rule without any effect ends each style sheet, and as a remark each script: half a file lacks it. */
const FILE_END = '#file-end{}'

/** Lets the app ask again for a file of its own that was lost on the way. On phones all of them are on board. */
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
          // It would only burden the first script: the app fetches its files itself.
          polyfill: false,
          // Vite leaves out the part's own file when it needs no other. A part that was but styles has none.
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
    /** As a release is served: what was fetched beforehand isn't asked for anew. */
    configurePreviewServer({ middlewares }) {
      for (const folder of ['/assets', '/tev/tev-for-consumer/static/img']) {
        middlewares.use(folder, (_, response, next) => {
          response.setHeader('Cache-Control', 'max-age=31536000, immutable')
          // Browsers name the origin only when they import: they would take it for another file.
          response.removeHeader('Vary')
          next()
        })
      }
    },
    configResolved({ plugins }) {
      isPhone = plugins.some(({ name }) => name === 'phone-binding')
    },
    /** Vite has each `import()` go through these functions. */
    load(id) {
      if (isPhone || id !== '\0vite/preload-helper.js') return null
      return `
        import { loadPart } from '@/platform/appFiles'
        export const __vitePreload = loadPart
        export const __vitePreloadThunk = async (...part) => (await loadPart(...part))?.()`
    },
  }
}
