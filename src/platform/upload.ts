import { readFile } from './files'
import { HttpFailure } from './http'
import { webFetch } from './webFetch'

export interface Upload {
  url: string
  /** The local path of the file. */
  path: string
  /** The form field that carries the file. It comes after all others. */
  name: string
  fields: Record<string, string>
}

export async function uploadFile({ url, path, name, fields }: Upload): Promise<{ statusCode: number }> {
  const file = await readFile(path)
  const form = new FormData()
  for (const [field, value] of Object.entries(fields)) form.append(field, value)
  form.append(name, file)
  return send(url, file.size, { method: 'POST', body: form })
}

export interface PutFile {
  url: string
  /** The local path of the file. */
  path: string
  /** No other headers are sent. */
  header: Record<string, string>
}

/** Sends the bytes of a file, and nothing else, in a PUT request. */
export async function putFile({ url, path, header }: PutFile): Promise<{ statusCode: number }> {
  const file = await readFile(path)
  // `slice()` returns the same bytes without a type. The browser would send the type as a header.
  return send(url, file.size, { method: 'PUT', headers: header, body: file.slice() })
}

/** In milliseconds. Large files get more time. */
const SHORTEST_TIMEOUT = 60_000
const SLOWEST_BYTES_PER_MS = 50

async function send(url: string, size: number, request: RequestInit): Promise<{ statusCode: number }> {
  const signal = AbortSignal.timeout(SHORTEST_TIMEOUT + size / SLOWEST_BYTES_PER_MS)
  try {
    const { status } = await webFetch(url, { ...request, signal })
    return { statusCode: status }
  } catch {
    throw new HttpFailure('uploadFile:fail net::ERR_FAILED')
  }
}
