import { bytesToHex, randomBytes } from '@noble/hashes/utils.js'
import { Abandoned, failureText } from '@/apis/config/failures'
import { getPublicTempCredential } from '@/apis/file'
import { environment } from '@/environment'
import { signedPolicy } from '@/lib/uploadPolicy'
import { nameOfFile } from '@/platform/files'
import { hideLoading } from '@/platform/messages'
import { uploadFile } from '@/platform/upload'

/** Three lists in the order of the files. */
export interface UploadResult {
  /** Each file's public address, unencoded; empty where the file failed. */
  urlReturnArr: string[]
  /** The local paths. */
  urlLocalArr: string[]
  urlErrorArr: { index: number; url: string; errMsg: string; err: unknown }[]
  /** Why the service took no files, in words for the user. What the object store says is nothing for him. */
  message?: string
}

/**
 * Puts local files into the object store, one after the other. When any of them fails it rejects with the same
 * record as it resolves with, so that the caller knows what became of each.
 */
export async function uploadFiles(paths: readonly string[]): Promise<UploadResult> {
  const result: UploadResult = { urlReturnArr: [], urlLocalArr: [...paths], urlErrorArr: [] }
  const policy = getSignedPolicy()
  // Without a policy every file fails below.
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
  return environment.aliyunPublicPath + key
}

/** Files of the same name never meet. What would end an address too early is taken out of the name. */
function objectKey(path: string): string {
  return `${bytesToHex(randomBytes(16))}/${nameOfFile(path).replace(/[#?%]/g, '_')}`
}
