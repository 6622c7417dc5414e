import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Duplex } from 'node:stream'
import { fileURLToPath } from 'node:url'
import { getRequestListener } from '@hono/node-server'
import { runnerImport, type Plugin } from 'vite'
import { WebSocketServer } from 'ws'

type Gateway = typeof import('../gateway/index.ts')
type Next = (error?: unknown) => void

const ENTRY = fileURLToPath(new URL('../gateway/index.ts', import.meta.url))
const GATEWAY_PATHS = /^\/(api|c\/api|operator|reports|packages|bucket|partners)(\/|\?|$)/

const GATE_CHANNELS = '/api/ws-access/v1/qrcode/'

/** Serves the local gateway on the app's origin, both in development and in the preview. */
export function localGateway(): Plugin {
  return {
    name: 'local-gateway',
    configureServer(server) {
      // Loaded for each request, so that a changed file takes effect immediately. The change also resets the sample
      // world.
      const load = () => server.ssrLoadModule(ENTRY) as Promise<Gateway>
      server.middlewares.use(handleRequests(load))
      server.httpServer?.on('upgrade', handleSockets(load))
    },
    configurePreviewServer(server) {
      const loaded = runnerImport<Gateway>(ENTRY).then(({ module }) => module)
      server.middlewares.use(handleRequests(() => loaded))
      server.httpServer.on(
        'upgrade',
        handleSockets(() => loaded),
      )
    },
  }
}

function handleRequests(load: () => Promise<Gateway>) {
  const answer = getRequestListener(async (request) => (await load()).gateway.fetch(request))
  return (request: IncomingMessage, response: ServerResponse, next: Next) => {
    if (GATEWAY_PATHS.test(request.url ?? '')) answer(request, response).catch(next)
    else next()
  }
}

/** Through this socket a phone learns that a gate has read its pass code. Vite's own socket has another address. */
function handleSockets(load: () => Promise<Gateway>) {
  const sockets = new WebSocketServer({ noServer: true })
  return (request: IncomingMessage, socket: Duplex, head: Buffer) => {
    const address = request.url ?? ''
    if (!address.startsWith(GATE_CHANNELS)) return
    sockets.handleUpgrade(request, socket, head, async (phone) => {
      const { listenToGate } = await load()
      listenToGate(address.slice(GATE_CHANNELS.length), phone)
    })
  }
}
