import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { defineConfig, mergeConfig, type Plugin } from 'vite'
import { phoneBinding } from './build/phoneBinding.ts'
import app from './vite.config.ts'

/** The sites of the sample world need an origin that isn't the app's. A phone doesn't know this computer's other names. */
const secondPort: Plugin = {
  name: 'second-port',
  configureServer({ httpServer, middlewares }) {
    const sites = createServer(middlewares)
    httpServer?.on('listening', () => sites.listen((httpServer.address() as AddressInfo).port + 1))
    httpServer?.on('close', () => sites.close())
  },
}

/** The app as it is packaged for phones. */
export default defineConfig(
  mergeConfig(app, {
    plugins: [phoneBinding(), secondPort],
    build: { outDir: '.cache/phone' },
    cacheDir: '.cache/vite-phone',
    // All pictures are on board.
    experimental: { renderBuiltUrl: () => undefined },
  }),
)
