import type { Plugin } from 'vite'

/**
 * Nearly all of the first script runs at the start. With this remark Chromium compiles it while the page is still
 * loading, and not function by function as they are called.
 */
export function eagerStart(): Plugin {
  return {
    name: 'eager-start',
    apply: 'build',
    generateBundle: {
      // Only the very first line counts, and Vite puts one of its own there.
      order: 'post',
      handler(_, files) {
        for (const file of Object.values(files)) {
          if (file.type === 'chunk' && file.isEntry) file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
        }
      },
    },
  }
}
