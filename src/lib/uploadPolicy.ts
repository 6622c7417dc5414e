import { hmac } from '@noble/hashes/hmac.js'
import { sha1 } from '@noble/hashes/legacy.js'
import { utf8ToBytes } from '@noble/hashes/utils.js'

/** Lets its holder put files into the object store for a short while. */
export interface TempCredential {
  /** Seconds since 1970. */
  expiredTime: number
  secretId: string
  /** Signs the policy and is never sent. */
  secretKey: string
  sessionToken: string
}

/** Bytes. The store refuses larger files. */
export const LARGEST_FILE = 100 * 1024 * 1024

/** The form fields by which the object store knows that a file may come; the file's key goes with them. */
export function signedPolicy({ expiredTime, secretId, secretKey, sessionToken }: TempCredential) {
  const policy = btoa(
    JSON.stringify({
      expiration: new Date(expiredTime * 1000).toISOString(),
      conditions: [['content-length-range', 0, LARGEST_FILE]],
    }),
  )
  // Pages without TLS have no cryptography of the browser's own.
  const signature = hmac(sha1, utf8ToBytes(secretKey), utf8ToBytes(policy))
  return {
    Policy: policy,
    OSSAccessKeyId: secretId,
    Success_Action_Status: '200',
    Signature: btoa(String.fromCharCode(...signature)),
    'x-oss-security-token': sessionToken,
  }
}
