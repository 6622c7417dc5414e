import { expect, test, vi } from 'vitest'
import { loadPart } from './appFiles'

/** A connection that delivers one piece of a file every few seconds. */
function connection(pieces: string[], seconds: number): typeof fetch {
  return async (_, { signal } = {}) => {
    const rest = [...pieces]
    const body = new ReadableStream<Uint8Array>({
      start(stream) {
        signal?.addEventListener('abort', () => stream.error(signal.reason))
      },
      async pull(stream) {
        await new Promise((resolve) => setTimeout(resolve, seconds * 1000))
        const piece = rest.shift()
        if (signal?.aborted) return
        if (piece === undefined) stream.close()
        else stream.enqueue(new TextEncoder().encode(piece))
      },
    })
    return new Response(body, { headers: { 'Content-Type': 'text/javascript' } })
  }
}

const FILE = ['const a ', '= 1', '//', '#end']

test('a slow download continues, and a download that has stopped is repeated', async () => {
  vi.useFakeTimers()
  vi.stubEnv('VITE_FILE_END', '#end')
  const get = vi.fn(connection(FILE, 20))
  vi.stubGlobal('fetch', get)
  const load = async () => 'part'
  const slow = loadPart(load, ['/slow.js'], location.href)
  await vi.advanceTimersByTimeAsync(110_000)
  await expect(slow).resolves.toBe('part')
  expect(get).toHaveBeenCalledTimes(1)

  get.mockImplementationOnce(connection(FILE, 3600)).mockImplementation(connection(FILE, 0))
  const dead = loadPart(load, ['/dead.js'], location.href)
  await vi.advanceTimersByTimeAsync(40_000)
  await expect(dead).resolves.toBe('part')
})
