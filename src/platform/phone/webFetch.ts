import { CapacitorHttp, type HttpOptions } from '@capacitor/core'
import type { WebFetch } from '../webFetch'
import { fromBase64, toBase64 } from './base64'

/** The phone asks in the app's place: the web view may only ask services that know its origin. */
export const webFetch: WebFetch = async (url, init, content = 'text') => {
  const request = new Request(new URL(url, location.href), init)
  const answer = CapacitorHttp.request({
    url: request.url,
    method: request.method,
    headers: Object.fromEntries(request.headers),
    responseType: content === 'file' ? 'blob' : 'text',
    ...(await bodyOf(init.body, request)),
  })
  const { status, headers, data } = await untilAborted(answer, init.signal)
  const isEmpty = status === 204 || status === 304
  // Errors come as texts, whatever was asked for.
  const body = content === 'file' && status < 400 ? fromBase64(data) : textOf(data)
  return new Response(isEmpty ? null : body, { status, headers })
}

/** Texts go as they are, forms and bytes in base 64. */
async function bodyOf(
  body: RequestInit['body'],
  request: Request,
): Promise<Pick<HttpOptions, 'data' | 'dataType'>> {
  if (!body) return {}
  if (typeof body === 'string') return { data: body }
  if (body instanceof URLSearchParams) return { data: body.toString() }
  return { data: await toBase64(await request.blob()), dataType: 'file' }
}

/** The phone parses what says that it is JSON. */
const textOf = (data: unknown) => (typeof data === 'string' ? data : JSON.stringify(data))

function untilAborted<Answer>(answer: Promise<Answer>, signal?: AbortSignal | null): Promise<Answer> {
  return new Promise((resolve, reject) => {
    signal?.addEventListener('abort', () => reject(signal.reason))
    answer.then(resolve, reject)
  })
}
