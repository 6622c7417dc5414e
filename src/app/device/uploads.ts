import { bytesToHex, randomBytes } from '@noble/hashes/utils.js'
import { Abandoned, failureText } from '@/apis/config/failures'
import { getPublicTempCredential } from '@/apis/file'
import { environment } from '@/environment'
import { signedPolicy } from '@/lib/uploadPolicy'
import { nameOfFile } from '@/platform/files'
import { hideLoading } from '@/platform/messages'
import { uploadFile } from '@/platform/upload'

/** All three lists have the order of the files. */
export interface UploadResult {
  /** The public address of each file; empty if the file has failed. */
  urlReturnArr: string[]
  /** The local paths. */
  urlLocalArr: string[]
  urlErrorArr: { index: number; url: string; errMsg: string; err: unknown }[]
  /** Why the service refused the files, as a text for the user. Messages of the object store aren't included. */
  message?: string
}

/**
 * Uploads local files to the object store, one after the other. If any of them fails, rejects with the same record that
 * it would resolve with, so that callers know the result of each file.
 */
export async function uploadFiles(paths: readonly string[]): Promise<UploadResult> {
  const result: UploadResult = { urlReturnArr: [], urlLocalArr: [...paths], urlErrorArr: [] }
  const policy = getSignedPolicy()
  // Without a policy, every file fails below.
  await policy.catch(() => undefined)
  for (const [index, url] of paths.entries()) {
    try {
      result.urlReturnArr.push(await upload(url, await policy))
    } catch (err) {
      result.urlReturnArr.push('')
      result.urlErrorArr.push({ index, url, errMsg: failureText(err), err })
    }
  }
  const [failed] = result.urlErrorArr
  if (!failed) return result
  hideLoading()
  if (failed.err instanceof Abandoned) throw failed.err
  throw failed.err instanceof Error ? result : { ...result, message: failed.errMsg }
}

async function getSignedPolicy() {
  return signedPolicy(await getPublicTempCredential())
}

async function upload(path: string, policy: ReturnType<typeof signedPolicy>): Promise<string> {
  const key = objectKey(path)
  const { statusCode } = await uploadFile({
    url: environment.aliyunPublicPath,
    path,
    name: 'file',
    fields: { Key: key, ...policy },
  })
  if (statusCode !== 200) throw new Error(`statusCode: ${statusCode}, errMsg: refused by the object store`)
  // The user's file name may contain characters that aren't allowed in an address, such as spaces.
  return environment.aliyunPublicPath + key.split('/').map(encodeURIComponent).join('/')
}

/** Returns a unique key for the file, without characters that would end an address that somebody has decoded. */
function objectKey(path: string): string {
  return `${bytesToHex(randomBytes(16))}/${nameOfFile(path).replace(/[#?%]/g, '_')}`
}
