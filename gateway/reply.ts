import type { Context } from 'hono'
import type { ResponseEnvelope } from '../src/apis/config/request'

/** Returns a response in the form of most services, with an envelope around the data. */
export function ok<Data>(context: Context, data: Data, extMap?: Record<string, unknown>) {
  const envelope: ResponseEnvelope<Data> = {
    code: '000000',
    data,
    message: 'success',
    langMessage: '',
    extMap,
  }
  return context.json(envelope)
}

type Words = { zh: string; en: string }

/** Returns the text in the language of the request. */
export function say(context: Context, words: Words): string {
  return context.req.header('accept-language') === 'en' ? words.en : words.zh
}

/** Refuses a request with a text that the app shows to the user. */
export function refuse(context: Context, code: string, words: Words) {
  const envelope: ResponseEnvelope<null> = {
    code,
    data: null,
    message: words.zh,
    langMessage: say(context, words),
  }
  return context.json(envelope)
}

export function refuseUnknown(context: Context) {
  return refuse(context, '200404', { zh: '未找到相关数据', en: 'There is no such record' })
}

/** Returns the data, or a refusal if there is none. */
export function found<Data>(context: Context, data: Data | undefined) {
  return data === undefined ? refuseUnknown(context) : ok<Data>(context, data)
}

export type Change = (data: unknown) => unknown

/** Replaces the body of the response that a service has just returned. */
export async function putInPlace(context: Context, change: Change, status = context.res.status) {
  const headers = new Headers(context.res.headers)
  for (const name of ['content-length', 'content-type']) headers.delete(name)
  const isRecord = context.res.headers.get('content-type')?.includes('json')
  const body = change(isRecord ? await context.res.json() : await context.res.text())
  context.res = undefined
  context.res = Response.json(body, { status, headers })
}
