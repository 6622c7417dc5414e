import type { WebFetch } from '../webFetch'
import { fromBase64, toBase64 } from './base64'
import { Services, type ServiceAnswer, type ServiceRequest } from './ownPlugins'
import { LARGEST_PIECE, removeTemporaryFile, writeTemporaryFile } from './temporaryFiles'

/** The phone asks in the app's place: the web view may only ask services that know its origin. */
export const webFetch: WebFetch = async (url, init, content = 'text') => {
  const request = new Request(new URL(url, location.href), init)
  const isFile = content === 'file'
  const { url: address, method, headers } = request
  const answer = ask(
    { url: address, method, headers: Object.fromEntries(headers), isFile },
    init.body ? await request.blob() : undefined,
    init.signal,
  )
  const { status, type, date, body } = await untilAborted(answer, init.signal)
  return new Response(body ? (isFile ? fromBase64(body) : body) : null, {
    status,
    // Some types go on with the file's name, in Chinese, which headers can't hold here.
    headers: { 'Content-Type': type.split(';')[0]!, Date: date },
  })
}

let latestUpload = Date.now()

async function ask(
  request: ServiceRequest,
  body?: Blob,
  signal?: AbortSignal | null,
): Promise<ServiceAnswer> {
  if (!body) return Services.ask(request)
  if (body.size <= LARGEST_PIECE) return Services.ask({ ...request, body: await toBase64(body) })
  latestUpload += 1
  const path = `uploads/${latestUpload}`
  try {
    const file = await writeTemporaryFile(path, body)
    // Who has been told that it failed sends it again.
    signal?.throwIfAborted()
    return await Services.ask({ ...request, file })
  } finally {
    // Also what a full phone took of it.
    void removeTemporaryFile(path)
  }
}

function untilAborted<Answer>(answer: Promise<Answer>, signal?: AbortSignal | null): Promise<Answer> {
  return new Promise((resolve, reject) => {
    signal?.addEventListener('abort', () => reject(signal.reason))
    answer.then(resolve, reject)
  })
}
