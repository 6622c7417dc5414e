import { createHmac, randomUUID } from 'node:crypto'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import type { TempCredential } from '../../src/lib/uploadPolicy'
import { Choice } from '../operator/choices'

interface Policy {
  expiration: string
  conditions: [['content-length-range', number, number]]
}

const LIFETIME = 3600

const store = new Choice('Object store', ['accepts files', 'refuses files'])
export const refusesFiles = () => store.value === 'refuses files'
/** The real store creates this picture from the video. */
const FIRST_FRAME = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 16 9">
  <path fill="#8fa6c4" d="M0 0h16v9H0z" />
  <path fill="#5d7596" d="M0 9l5-5 3 3 2-2 6 4z" />
</svg>`

const credentials = new Map<string, TempCredential>()
const files = new Map<string, File>()

export function issueCredential(lifetime = LIFETIME): TempCredential {
  const credential: TempCredential = {
    expiredTime: Math.floor(Date.now() / 1000) + lifetime,
    secretId: randomUUID(),
    secretKey: randomUUID(),
    sessionToken: randomUUID(),
  }
  credentials.set(credential.secretId, credential)
  return credential
}

/** The object store: accepts files in signed forms, and returns them to everybody. */
export const bucket = new Hono()
  .post('/*', async (context) => {
    const form = await context.req.formData()
    const refusal = judge(form)
    if (refusal) return context.text(refusal, 403)
    files.set(String(form.get('Key')), form.get('file') as File)
    return context.body(null, form.get('Success_Action_Status') === '200' ? 200 : 204)
  })
  // Sample files. The picture of a video is beside it.
  .get(
    '/samples/*',
    serveStatic({
      root: 'gateway/samples',
      rewriteRequestPath(path, context) {
        const name = path.slice(path.lastIndexOf('/'))
        return context.req.query('x-oss-process') ? name.replace('.mp4', '.svg') : name
      },
    }),
  )
  .get('/:folder/:name', (context) => {
    const { folder, name } = context.req.param()
    const file = files.get(`${folder}/${name}`)
    if (!file) return context.text('No such key', 404)
    if (context.req.query('x-oss-process')) {
      return context.body(FIRST_FRAME, 200, { 'content-type': 'image/svg+xml' })
    }
    return context.body(file.stream(), 200, {
      'content-type': file.type,
      'content-length': String(file.size),
    })
  })

/** Returns why a form is refused, or undefined. */
function judge(form: FormData): string | undefined {
  const text = (field: string) => String(form.get(field) ?? '')
  const credential = credentials.get(text('OSSAccessKeyId'))
  const file = form.get('file')
  if (refusesFiles()) return 'The operator refuses files'
  // The real store ignores all fields after the file.
  if ([...form.keys()].at(-1) !== 'file') return 'The file is not the last field'
  if (!credential || credential.sessionToken !== text('x-oss-security-token')) return 'Unknown access key'
  const signature = createHmac('sha1', credential.secretKey).update(text('Policy')).digest('base64')
  if (signature !== text('Signature')) return 'The signature does not match'
  const policy = JSON.parse(Buffer.from(text('Policy'), 'base64').toString()) as Policy
  const end = Math.min(Date.parse(policy.expiration), credential.expiredTime * 1000)
  if (!(Date.now() < end)) return 'The policy has expired'
  const [[, smallest, largest]] = policy.conditions
  if (!(file instanceof File) || !text('Key')) return 'The form has no file or no key'
  if (file.size < smallest || file.size > largest) return 'The file is too large'
  return undefined
}
