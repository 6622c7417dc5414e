import { Hono } from 'hono'
import { issueCredential } from './bucket'
import { ok } from './reply'
import { signedIn } from './session'

export const file = new Hono().get('/v1/c/file/oss/public-temp-credential', signedIn, (context) =>
  ok(context, issueCredential()),
)
