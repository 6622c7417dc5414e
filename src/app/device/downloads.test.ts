import { beforeEach, expect, test, vi } from 'vitest'
import { environment } from '@/environment'
import { downloadFile, keepFile, openDocument, openWithSystem } from '@/platform/files'
import { previewPictures } from '@/platform/pictureViewer'
import { showModal } from '../modal'
import { downloadFileAndOpen } from './downloads'

vi.mock('@/platform/files')
vi.mock('@/platform/pictureViewer')
vi.mock('../modal')

const failure = new Error('fail')

beforeEach(() => {
  vi.mocked(downloadFile).mockResolvedValue('temporary')
  vi.mocked(keepFile).mockResolvedValue('kept')
  vi.mocked(openDocument).mockResolvedValue()
  vi.mocked(openWithSystem).mockResolvedValue()
  vi.mocked(previewPictures).mockResolvedValue()
})

/** Opens a file and returns the names of the steps that ran, in their order. */
async function open(url: string): Promise<unknown[]> {
  const steps: unknown[] = []
  await downloadFileAndOpen(url, {
    before: () => steps.push('before'),
    complete: () => steps.push('complete'),
    afterSave: () => steps.push('afterSave'),
    onClose: () => steps.push('onClose'),
    onError: (stage) => steps.push(`onError ${stage}`),
  })
  return steps
}

test.each([
  ['https://files.example/a.PNG', true],
  ['https://files.example/a.jpg?x=1', true],
  ['https://files.example/a.pdf?x=1', false],
])('%s is a picture: %s', async (url, isPicture) => {
  expect(await open(url)).toEqual(['before', 'complete', 'afterSave', 'onClose'])
  expect(vi.mocked(previewPictures).mock.calls).toEqual(isPicture ? [[['kept']]] : [])
  expect(vi.mocked(openDocument).mock.calls).toEqual(isPicture ? [] : [['kept']])
})

test("a file that can't be stored is still shown, if necessary by the system", async () => {
  vi.mocked(keepFile).mockRejectedValue(failure)
  vi.mocked(openDocument).mockRejectedValue(failure)
  expect(await open('https://files.example/a.ofd')).toEqual(['before', 'complete', 'afterSave', 'onClose'])
  expect(openWithSystem).toHaveBeenCalledExactlyOnceWith('temporary')
  expect(showModal).not.toHaveBeenCalled()
})

test('after a failure the user is told, and the last steps run', async () => {
  vi.mocked(previewPictures).mockRejectedValue(failure)
  expect(await open('https://files.example/a.jpg')).toContain('onError open')
  vi.mocked(downloadFile).mockRejectedValue(failure)
  expect(await open('https://files.example/a.jpg')).toEqual(['before', 'onError download', 'complete'])
  expect(showModal).toHaveBeenCalledTimes(2)
})

test("the user's token is only sent to the gateway", async () => {
  const header = { Authorization: 'Bearer token', Accept: 'application/pdf' }
  for (const url of [`${environment.api}/file/1.pdf`, 'https://elsewhere.example/api/1.pdf']) {
    await downloadFileAndOpen(url, { header })
  }
  expect(vi.mocked(downloadFile).mock.calls.map(([request]) => request.header)).toEqual([
    header,
    { Accept: 'application/pdf' },
  ])
})
