import { createHmac, randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import type { TempCredential } from '../src/lib/uploadPolicy'
import { Choice } from './choices'

interface Policy {
  expiration: string
  conditions: [['content-length-range', number, number]]
}

const LIFETIME = 3600

const store = new Choice('Object store', ['accepts files', 'refuses files'])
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

/** The object store: takes files as signed forms and gives them back to everybody. */
export const bucket = new Hono()
  .post('/*', async (context) => {
    const form = await context.req.formData()
    const refusal = judge(form)
    if (refusal) return context.text(refusal, 403)
    files.set(String(form.get('Key')), form.get('file') as File)
    return context.body(null, form.get('Success_Action_Status') === '200' ? 200 : 204)
  })
  .get('/:folder/:name', (context) => {
    const { folder, name } = context.req.param()
    const file = files.get(`${folder}/${name}`)
    if (!file) return context.text('No such key', 404)
    return context.body(file.stream(), 200, {
      'content-type': file.type,
      'content-length': String(file.size),
    })
  })

/** Why a form is refused, if it is. */
function judge(form: FormData): string | undefined {
  const text = (field: string) => String(form.get(field) ?? '')
  const credential = credentials.get(text('OSSAccessKeyId'))
  const file = form.get('file')
  if (store.value === 'refuses files') return 'The operator refuses files'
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
