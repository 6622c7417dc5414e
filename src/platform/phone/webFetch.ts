import type { WebFetch } from '../webFetch'
import { fromBase64, toBase64 } from './base64'
import { Services } from './ownPlugins'

/** The phone asks in the app's place: the web view may only ask services that know its origin. */
export const webFetch: WebFetch = async (url, init, content = 'text') => {
  const request = new Request(new URL(url, location.href), init)
  const isFile = content === 'file'
  const answer = Services.ask({
    url: request.url,
    method: request.method,
    headers: Object.fromEntries(request.headers),
    body: init.body ? await toBase64(await request.blob()) : undefined,
    isFile,
  })
  const { status, type, date, body } = await untilAborted(answer, init.signal)
  return new Response(body ? (isFile ? fromBase64(body) : body) : null, {
    status,
    // Some types go on with the file's name, in Chinese, which headers can't hold here.
    headers: { 'Content-Type': type.split(';')[0]!, Date: date },
  })
}

function untilAborted<Answer>(answer: Promise<Answer>, signal?: AbortSignal | null): Promise<Answer> {
  return new Promise((resolve, reject) => {
    signal?.addEventListener('abort', () => reject(signal.reason))
    answer.then(resolve, reject)
  })
}
