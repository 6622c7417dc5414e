import { beforeEach, expect, test, vi } from 'vitest'
import { getPublicTempCredential } from '@/apis/file'
import { environment } from '@/environment'
import { uploadFile } from '@/platform/upload'
import { uploadFiles, type UploadResult } from './uploads'

vi.mock('@/apis/file')
vi.mock('@/platform/upload')

const PATHS = ['blob:app/1#/contract.pdf', 'blob:app/2#/contract.pdf', 'blob:app/3#/截图 1+1 50%.jpg']

beforeEach(() => {
  vi.mocked(getPublicTempCredential).mockResolvedValue({
    expiredTime: 1_700_000_000,
    secretId: 'id',
    secretKey: 'secret',
    sessionToken: 'token',
  })
  vi.mocked(uploadFile).mockResolvedValue({ statusCode: 200 })
})

const failureOf = (upload: Promise<UploadResult>) =>
  upload.then(
    () => expect.unreachable(),
    (result: UploadResult) => result,
  )

test('files with the same name get different addresses, which end in that name, encoded', async () => {
  const { urlReturnArr } = await uploadFiles(PATHS)
  const [first, second, third] = urlReturnArr.map((address) =>
    address.slice(environment.aliyunPublicPath.length),
  )
  expect(first).toMatch(/^[\da-f]{32}\/contract\.pdf$/)
  expect(second).toMatch(/^[\da-f]{32}\/contract\.pdf$/)
  expect(first).not.toBe(second)
  // Not every service can load an address with spaces or Chinese characters.
  expect(third).toMatch(/\/%E6%88%AA%E5%9B%BE%201%2B1%2050_\.jpg$/)
})

test("a file that fails doesn't stop the others, and the failure contains all lists", async () => {
  vi.mocked(uploadFile)
    .mockResolvedValueOnce({ statusCode: 403 })
    .mockRejectedValueOnce(new Error('uploadFile:fail net::ERR_FAILED'))
  const result = await failureOf(uploadFiles(PATHS))
  expect(result).toMatchObject({
    urlReturnArr: ['', '', expect.stringContaining('.jpg')],
    urlLocalArr: PATHS,
    urlErrorArr: [
      { index: 0, url: PATHS[0], errMsg: expect.stringMatching(/^statusCode: 403/) },
      { index: 1, url: PATHS[1], errMsg: 'uploadFile:fail net::ERR_FAILED' },
    ],
  })
  // The object store's message isn't meant for users.
  expect(result.message).toBeUndefined()
})

test('nothing is sent if the credentials are refused', async () => {
  vi.mocked(uploadFile).mockClear()
  vi.mocked(getPublicTempCredential).mockRejectedValue({ code: '500', message: 'busy' })
  const result = await failureOf(uploadFiles(PATHS))
  expect(result.message).toBe('busy')
  expect(result.urlReturnArr).toEqual(['', '', ''])
  expect(result.urlErrorArr).toMatchObject(PATHS.map((url, index) => ({ index, url, errMsg: 'busy' })))
  expect(uploadFile).not.toHaveBeenCalled()
})
