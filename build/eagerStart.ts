import type { Plugin } from 'vite'

/**
 * Nearly all functions of the app's first script are called at the start. This plugin adds a comment that makes
 * Chromium compile all of them while the page loads, instead of each one at its first call.
 */
export function eagerStart(): Plugin {
  return {
    name: 'eager-start',
    apply: 'build',
    generateBundle: {
      // After Vite's own plugins: they also add a first line, and Chromium reads the comment only there.
      order: 'post',
      handler(_, files) {
        for (const file of Object.values(files)) {
          if (file.type === 'chunk' && file.isEntry) file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
        }
      },
    },
  }
}
