import type { AddressInfo } from 'node:net'
import { preview } from 'vite'
import type { TestProject } from 'vitest/node'

declare module 'vitest' {
  export interface ProvidedContext {
    address: string
  }
}

/** Serves the built app with its local gateway to all journeys. */
export default async function serveApp(project: TestProject): Promise<() => Promise<void>> {
  const server = await preview({ mode: 'dev', preview: { port: 0, open: false } })
  const { port } = server.httpServer.address() as AddressInfo
  project.provide('address', `http://localhost:${port}`)
  return () => server.close()
}
