import type { Context } from 'hono'
import type { ResponseEnvelope } from '../src/apis/config/request'

/** Replies as the services give them: most put their data into an envelope. */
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

/** Words in the language that the call asks for. */
export function say(context: Context, words: Words): string {
  return context.req.header('accept-language') === 'en' ? words.en : words.zh
}

/** A refusal that the app shows to the user. */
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

/** The data if there is any, else a refusal. */
export function found<Data>(context: Context, data: Data | undefined) {
  return data === undefined ? refuseUnknown(context) : ok<Data>(context, data)
}

export type Change = (data: unknown) => unknown

/** Sends another body in the place of the one that a service has just given. */
export async function putInPlace(context: Context, change: Change, status = context.res.status) {
  const headers = new Headers(context.res.headers)
  for (const name of ['content-length', 'content-type']) headers.delete(name)
  const isRecord = context.res.headers.get('content-type')?.includes('json')
  const body = change(isRecord ? await context.res.json() : await context.res.text())
  context.res = undefined
  context.res = Response.json(body, { status, headers })
}
