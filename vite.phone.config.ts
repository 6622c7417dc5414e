import { defineConfig, mergeConfig } from 'vite'
import { phoneBinding } from './build/phoneBinding.ts'
import app from './vite.config.ts'

/** The app as it is packaged for phones. */
export default defineConfig(
  mergeConfig(app, {
    plugins: [phoneBinding()],
    build: { outDir: '.cache/phone' },
    cacheDir: '.cache/vite-phone',
    // All pictures are on board.
    experimental: { renderBuiltUrl: () => undefined },
  }),
)
