import { readFile } from './files'
import { HttpFailure } from './http'
import { webFetch } from './webFetch'

export interface Upload {
  url: string
  /** Local path of the file. */
  path: string
  /** Form field that carries the file, after all others. */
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
  /** Local path of the file. */
  path: string
  /** The only ones that are sent. */
  header: Record<string, string>
}

/** Puts the bytes of a file, and nothing else, to an address. */
export async function putFile({ url, path, header }: PutFile): Promise<{ statusCode: number }> {
  const file = await readFile(path)
  // The part of a file that is all of it has no type, which would be sent, too.
  return send(url, file.size, { method: 'PUT', headers: header, body: file.slice() })
}

/** A connection that has died is given up; a slow one gets the time that a large file needs. */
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
