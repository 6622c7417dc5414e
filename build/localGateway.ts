import type { IncomingMessage, ServerResponse } from 'node:http'
import { fileURLToPath } from 'node:url'
import { getRequestListener } from '@hono/node-server'
import { runnerImport, type Plugin } from 'vite'

type Gateway = typeof import('../gateway/index.ts')
type Next = (error?: unknown) => void

const ENTRY = fileURLToPath(new URL('../gateway/index.ts', import.meta.url))
const OWN_PATHS = /^\/(api|c\/api|operator|reports|packages|bucket|partners)(\/|\?|$)/

/** The local gateway answers beside the app, on the app's own origin, in development as in the preview. */
export function localGateway(): Plugin {
  return {
    name: 'local-gateway',
    configureServer(server) {
      // Loaded for each request: a changed file takes effect at once, and puts the sample world back.
      server.middlewares.use(answerWith(() => server.ssrLoadModule(ENTRY) as Promise<Gateway>))
    },
    configurePreviewServer(server) {
      const loaded = runnerImport<Gateway>(ENTRY).then(({ module }) => module)
      server.middlewares.use(answerWith(() => loaded))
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
