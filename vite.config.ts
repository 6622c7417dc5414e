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

/** The stage is the mode: `vite build --mode prod`. */
export default defineConfig({
  plugins: [vue(), localGateway(), contentSecurity(), safeRelease(), startTexts(), eagerStart(), lostFiles()],
  // Missing files are missing, as on the servers of releases.
  appType: 'mpa',
  resolve: { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } },
  define: {
    'import.meta.env.VITE_VERSION': JSON.stringify(manifest.version),
    'import.meta.env.VITE_LONG_VERSION': JSON.stringify(longVersion()),
    // No component is written in the older way.
    __VUE_OPTIONS_API__: false,
  },
  json: { namedExports: false },
  css: { postcss: { plugins: [rpxToRem()] } },
  server: {
    port: Number(process.env.PORT ?? 5173),
    // They hold copies of the packaged app.
    watch: { ignored: ['**/android/**', '**/ios/**'] },
  },
  preview: { port: Number(process.env.PORT ?? 4173) },
  build: {
    assetsInlineLimit: 0,
    rolldownOptions: {
      output: {
        hashCharacters: 'hex',
        // Each file costs a slow network a wait: what pages share comes in one, beside the start's.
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
          // Tests hold in any order: each sets the answers that it needs.
          mockReset: true,
          // Their clocks are faked: only a busy machine lets them wait.
          testTimeout: 30_000,
        },
      },
      {
        extends: true,
        test: {
          name: 'journeys',
          include: ['tests/**/*.test.ts'],
          // Each has a browser of its own, which keeps more than one core busy.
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
