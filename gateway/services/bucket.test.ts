// @vitest-environment node
import { expect, test } from 'vitest'
import { signedPolicy } from '../../src/lib/uploadPolicy'
import { bucket, issueCredential } from './bucket'

const KEY = '7f3a/合同 1.pdf'

async function post(fields: Record<string, string>): Promise<number> {
  const form = new FormData()
  for (const [name, value] of Object.entries({ Key: KEY, ...fields })) form.append(name, value)
  form.append('file', new File(['signed by both'], '合同 1.pdf', { type: 'application/pdf' }))
  return (await bucket.request('/', { method: 'POST', body: form })).status
}

test('a signed file is accepted and returned under its address', async () => {
  expect(await post(signedPolicy(issueCredential()))).toBe(200)
  const reply = await bucket.request(`/${KEY}`)
  expect(reply.headers.get('content-type')).toBe('application/pdf')
  expect(await reply.text()).toBe('signed by both')
})

const credential = issueCredential()
const fields = signedPolicy(credential)

test.each([
  ['signed with another key', signedPolicy({ ...credential, secretKey: 'guessed' })],
  ['without its token', { ...fields, 'x-oss-security-token': '' }],
  [
    'whose policy was changed',
    { ...fields, Policy: signedPolicy({ ...credential, expiredTime: 9_999_999_999 }).Policy },
  ],
  ['whose policy has expired', signedPolicy(issueCredential(-1))],
])('a file %s is refused', async (_, form) => {
  expect(await post(form)).toBe(403)
})
