import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { defineConfig, mergeConfig, type Plugin } from 'vite'
import { phoneBinding } from './build/phoneBinding.ts'
import app from './vite.config.ts'

/**
 * Serves the sample world's partner sites on the next port. They need another origin than the app, and a phone can't
 * find the computer under the name "partners.localhost".
 */
const secondPort: Plugin = {
  name: 'second-port',
  configureServer({ httpServer, middlewares }) {
    const partners = createServer(middlewares)
    httpServer?.on('listening', () => partners.listen((httpServer.address() as AddressInfo).port + 1))
    httpServer?.on('close', () => partners.close())
  },
}

/** Builds the app for phones. */
export default defineConfig(
  mergeConfig(app, {
    plugins: [phoneBinding(), secondPort],
    build: { outDir: '.cache/phone' },
    cacheDir: '.cache/vite-phone',
    // All pictures are packaged with the app.
    experimental: { renderBuiltUrl: () => undefined },
  }),
)
