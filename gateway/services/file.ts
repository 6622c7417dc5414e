import { Hono } from 'hono'
import { ok } from '../reply'
import { signedIn } from '../session'
import { issueCredential } from './bucket'

export const file = new Hono().get('/v1/c/file/oss/public-temp-credential', signedIn, (context) =>
  ok(context, issueCredential()),
)
