import { setTimeout } from 'node:timers/promises'
import type { HonoRequest, MiddlewareHandler } from 'hono'
import { refuse, say } from '../reply'
import { Choice } from './choices'

const answers = new Choice('Answers of all services', [
  'normal',
  'code 010009',
  'code 300001',
  'slow',
  'lost after a change',
  '503 with a message',
  '503 without a body',
  'none at all',
  'the page of a Wi-Fi',
])

/** In milliseconds: long enough to open another page meanwhile. */
const SLOWNESS = 2000

const BUSY = { zh: '服务繁忙，请稍后再试', en: 'The service is busy. Please try again later.' }

const noResponse = () => new Promise<never>(() => {})

/** Some requests that only read data use POST, too. */
const isReading = ({ method, path }: HonoRequest) => method === 'GET' || path.includes('/hive-view/')

/** Simulates failing services, so that a person or a test can see how the app reacts. */
export const faults: MiddlewareHandler = async (context, next) => {
  switch (answers.value) {
    case 'code 010009':
      return refuse(context, '010009', { zh: '登录失效', en: 'Your login has expired' })
    case 'code 300001':
      return refuse(context, '300001', {
        zh: '您的账号已在其他设备登录',
        en: 'Your account has logged in on another device',
      })
    case '503 with a message':
      return context.json({ message: 'busy', langMessage: say(context, BUSY) }, 503)
    case '503 without a body':
      return context.body(null, 503)
    case 'slow':
      await next()
      await setTimeout(SLOWNESS)
      return
    case 'lost after a change':
      await next()
      if (!isReading(context.req)) await noResponse()
      return
    case 'the page of a Wi-Fi':
      return context.html('<title>Welcome to our Wi-Fi</title>')
    case 'none at all':
      return noResponse()
    default:
      return next()
  }
}
