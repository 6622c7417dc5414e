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

/** A refusal that the app shows to the user, in the language that the call asks for. */
export function refuse(context: Context, code: string, texts: { zh: string; en: string }) {
  const langMessage = context.req.header('accept-language') === 'en' ? texts.en : texts.zh
  const envelope: ResponseEnvelope<null> = { code, data: null, message: texts.zh, langMessage }
  return context.json(envelope)
}
