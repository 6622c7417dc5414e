import { showImagePreview, type ImagePreviewOptions } from 'vant/es/image-preview'
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick, shallowRef, type ShallowRef } from 'vue'
import { topPage } from './pages'
import { previewPictures } from './pictureViewer'

vi.mock('vant/es/image-preview')
vi.mock('./pages', () => ({ openLayer: () => () => {}, topPage: shallowRef() }))

/** Functions that end the loading of each photo. */
let ends: Record<string, { resolve(): void; reject(): void }> = {}

beforeEach(() => {
  ends = {}
  vi.stubGlobal(
    'Image',
    class {
      src = ''
      decode = () => new Promise<void>((resolve, reject) => (ends[this.src] = { resolve, reject }))
    },
  )
})

const shown = () => vi.mocked(showImagePreview).mock.calls.map(([options]) => options as ImagePreviewOptions)

test('of two photos that were tapped, the last one opens', async () => {
  const photo = document.body.appendChild(document.createElement('button'))
  photo.focus()
  const slow = previewPictures(['slow'])
  const quick = previewPictures(['quick'])
  ends.quick!.resolve()
  await vi.waitFor(() => expect(shown()).toHaveLength(1))
  ends.slow!.resolve()
  await slow
  expect(shown().map(({ images }) => images)).toEqual([['quick']])
  expect(document.activeElement).not.toBe(photo)
  shown()[0]!.onClose?.()
  await quick
  expect(document.activeElement).toBe(photo)
})

test.each(['resolve', 'reject'] as const)(
  'if the user leaves the page while its photo is loading, nothing is shown (%s)',
  async (end) => {
    const viewed = previewPictures(['photo'])
    ;(topPage as ShallowRef).value = {}
    await nextTick()
    ends.photo![end]()
    await viewed
    expect(shown()).toEqual([])
  },
)
