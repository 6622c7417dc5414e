import { hmac } from '@noble/hashes/hmac.js'
import { sha1 } from '@noble/hashes/legacy.js'
import { utf8ToBytes } from '@noble/hashes/utils.js'

/** Temporary credentials for uploads to the object store. */
export interface TempCredential {
  /** Seconds since 1970. */
  expiredTime: number
  secretId: string
  /** Signs the policy and is never sent. */
  secretKey: string
  sessionToken: string
}

/** In bytes. The object store refuses larger files. */
export const LARGEST_FILE = 100 * 1024 * 1024

/** Returns the form fields that authorise an upload. The caller adds `Key`, the file's name in the object store. */
export function signedPolicy({ expiredTime, secretId, secretKey, sessionToken }: TempCredential) {
  const policy = btoa(
    JSON.stringify({
      expiration: new Date(expiredTime * 1000).toISOString(),
      conditions: [['content-length-range', 0, LARGEST_FILE]],
    }),
  )
  // Not with `crypto.subtle`, which browsers offer only to pages with TLS.
  const signature = hmac(sha1, utf8ToBytes(secretKey), utf8ToBytes(policy))
  return {
    Policy: policy,
    OSSAccessKeyId: secretId,
    Success_Action_Status: '200',
    Signature: btoa(String.fromCharCode(...signature)),
    'x-oss-security-token': sessionToken,
  }
}
