import { execSync } from 'node:child_process'
import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { rpxToRem } from './build/rpx.ts'
import { contentSecurity } from './build/contentSecurity.ts'
import { eagerStart } from './build/eagerStart.ts'
import { lostFiles } from './build/lostFiles.ts'
import { localGateway } from './build/localGateway.ts'
import { safeRelease } from './build/safeRelease.ts'
import { startTexts } from './build/startTexts.ts'
import manifest from './package.json' with { type: 'json' }
import { STATIC_CONTENT_HOST } from './src/environment/settings.ts'

const BUILD_NUMBER = 16302

/** The mode is the app's stage: `vite build --mode prod`. */
export default defineConfig({
  plugins: [vue(), localGateway(), contentSecurity(), safeRelease(), startTexts(), eagerStart(), lostFiles()],
  // A missing file gives status 404 instead of the app's page, as on the server of a release.
  appType: 'mpa',
  resolve: { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } },
  define: {
    'import.meta.env.VITE_VERSION': JSON.stringify(manifest.version),
    'import.meta.env.VITE_LONG_VERSION': JSON.stringify(longVersion()),
    // No component uses Vue's Options API.
    __VUE_OPTIONS_API__: false,
  },
  json: { namedExports: false },
  css: { postcss: { plugins: [rpxToRem()] } },
  server: {
    port: Number(process.env.PORT ?? 5173),
    // These folders contain copies of the built app.
    watch: { ignored: ['**/android/**', '**/ios/**'] },
  },
  preview: { port: Number(process.env.PORT ?? 4173) },
  build: {
    assetsInlineLimit: 0,
    rolldownOptions: {
      output: {
        hashCharacters: 'hex',
        // On a slow network each file takes time. So there is one for the start, and one for what many pages share.
        codeSplitting: {
          groups: [
            { name: 'start', tags: ['$initial'], priority: 1 },
            { name: 'shared', test: /\/src\/(?!pages\/|components\/tev-mp-html\/)/, minShareCount: 4 },
          ],
        },
        assetFileNames: ({ originalFileNames }) =>
          originalFileNames.some((name) => name.startsWith('src/static/img/'))
            ? 'tev/tev-for-consumer/static/img/[name].[hash:8][extname]'
            : 'assets/[name].[hash:8][extname]',
      },
    },
  },
  experimental: {
    renderBuiltUrl: (file) => (file.startsWith('tev/') ? `${STATIC_CONTENT_HOST}/${file}` : undefined),
  },
  test: {
    projects: [
      {
        extends: true,
        test: {
          name: 'unit',
          environment: 'happy-dom',
          include: ['{src,gateway,build}/**/*.test.ts'],
          setupFiles: 'build/unitTests.ts',
          // No test may depend on the mocks of an earlier one.
          mockReset: true,
          // Tests use a fake clock, so only a busy machine makes them slow.
          testTimeout: 30_000,
        },
      },
      {
        extends: true,
        test: {
          name: 'journeys',
          include: ['tests/**/*.test.ts'],
          // Each test file starts its own browser, which uses more than one core.
          maxWorkers: '50%',
          testTimeout: 120_000,
          expect: { poll: { timeout: 60_000 } },
        },
      },
    ],
  },
})

function longVersion(): string {
  const commit = gitCommit()
  const time = new Date().toISOString().replace(/\D/g, '')
  return `${manifest.version}-${BUILD_NUMBER}-${commit}-${time.slice(0, 8)}.${time.slice(8, 12)}`
}

function gitCommit(): string {
  try {
    return execSync('git rev-parse --short HEAD', { stdio: ['ignore', 'pipe', 'ignore'] })
      .toString()
      .trim()
  } catch {
    return 'unknown'
  }
}
