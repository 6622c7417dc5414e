import { showImagePreview, type ImagePreviewOptions } from 'vant/es/image-preview'
import { expect, test, vi } from 'vitest'
import { openLayer } from './pages'
import { previewPictures } from './pictureViewer'

vi.mock('vant/es/image-preview')
vi.mock('./pages')

test('after a second tap on a picture that was slow to open, the way back closes pages again', async () => {
  vi.stubGlobal(
    'Image',
    class {
      decode = () => Promise.resolve()
    },
  )
  const open = new Set<() => void>()
  vi.mocked(openLayer).mockImplementation((close) => {
    open.add(close)
    return () => open.delete(close)
  })
  const viewed = Promise.all([previewPictures(['photo']), previewPictures(['photo'])])
  await vi.waitFor(() => expect(showImagePreview).toHaveBeenCalled())
  // The viewer knows only whoever opened it last.
  const options = vi.mocked(showImagePreview).mock.lastCall?.[0] as ImagePreviewOptions
  options.onClose?.()
  await viewed
  expect([...open]).toEqual([])
})
