import { readFile } from './files'
import { HttpFailure } from './http'

export interface Upload {
  url: string
  /** Local path of the file. */
  path: string
  /** Form field that carries the file, after all others. */
  name: string
  fields: Record<string, string>
}

/** A connection that has died is given up; a slow one gets the time that a large file needs. */
const SHORTEST_TIMEOUT = 60_000
const SLOWEST_BYTES_PER_MS = 50

export async function uploadFile({ url, path, name, fields }: Upload): Promise<{ statusCode: number }> {
  const file = await readFile(path)
  const form = new FormData()
  for (const [field, value] of Object.entries(fields)) form.append(field, value)
  form.append(name, file)
  const signal = AbortSignal.timeout(SHORTEST_TIMEOUT + file.size / SLOWEST_BYTES_PER_MS)
  try {
    const { status } = await fetch(url, { method: 'POST', body: form, signal })
    return { statusCode: status }
  } catch {
    throw new HttpFailure('uploadFile:fail net::ERR_FAILED')
  }
}
