import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Duplex } from 'node:stream'
import { fileURLToPath } from 'node:url'
import { getRequestListener } from '@hono/node-server'
import { runnerImport, type Plugin } from 'vite'
import { WebSocketServer } from 'ws'

type Gateway = typeof import('../gateway/index.ts')
type Next = (error?: unknown) => void

const ENTRY = fileURLToPath(new URL('../gateway/index.ts', import.meta.url))
const OWN_PATHS = /^\/(api|c\/api|operator|reports|packages|bucket|partners)(\/|\?|$)/

const GATE_CHANNELS = '/api/ws-access/v1/qrcode/'

/** The local gateway answers beside the app, on the app's own origin, in development as in the preview. */
export function localGateway(): Plugin {
  return {
    name: 'local-gateway',
    configureServer(server) {
      // Loaded for each request: a changed file takes effect at once, and puts the sample world back.
      const load = () => server.ssrLoadModule(ENTRY) as Promise<Gateway>
      server.middlewares.use(answerWith(load))
      server.httpServer?.on('upgrade', connectWith(load))
    },
    configurePreviewServer(server) {
      const loaded = runnerImport<Gateway>(ENTRY).then(({ module }) => module)
      server.middlewares.use(answerWith(() => loaded))
      server.httpServer.on(
        'upgrade',
        connectWith(() => loaded),
      )
    },
  }
}

function answerWith(load: () => Promise<Gateway>) {
  const answer = getRequestListener(async (request) => (await load()).gateway.fetch(request))
  return (request: IncomingMessage, response: ServerResponse, next: Next) => {
    if (OWN_PATHS.test(request.url ?? '')) answer(request, response).catch(next)
    else next()
  }
}

/** Phones hear from the gates. Vite's own socket, for changed modules, has another address. */
function connectWith(load: () => Promise<Gateway>) {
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
