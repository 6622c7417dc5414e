import { expect, test } from 'vitest'
import { LARGEST_FILE } from '@/lib/uploadPolicy'
import { localPath } from '@/platform/files'
import { compressionFor, kindOf, sendable } from './mediaFiles'

test.each([
  [3840, 2160, 8000, 0.5, 4096],
  [2560, 1440, 2000, 0.75, 2000],
  [1920, 1080, 4096, 1, 4096],
  [720, 1280, 900, 1, 900],
])(
  'a video of %i × %i with %i kbit/s is resized by the factor %d',
  (width, height, bitrate, resolution, sentBitrate) => {
    const info = { width, height, bitrate, frameRate: 30, duration: 5 }
    expect(compressionFor(info)).toEqual({ frameRate: 30, bitrate: sentBitrate, resolution })
  },
)

test('a file is a photo or a video by its ending, also if the phone gave it none or a rare one', () => {
  const addresses = ['https://files.example/a/tap.PNG?x=1', '/bucket/b/dripping.mp4', '/bucket/b/dripping']
  expect(addresses.map(kindOf)).toEqual(['photo', 'video', 'video'])
  const chosen = [
    ['tap.jfif', 'image/jpeg'],
    ['1000012', 'image/jpeg'],
    ['水槽 2027.01.02', 'image/jpeg'],
    ['tap.avif', 'image/avif'],
    ['1000013', 'video/mp4'],
  ] as const
  const paths = chosen.map(([name, type]) => localPath(new File([], name, { type })))
  expect(paths.map(kindOf)).toEqual(['photo', 'photo', 'photo', 'photo', 'video'])
})

test('a video that the store would refuse is refused before the upload', () => {
  expect(sendable({ path: 'a', size: LARGEST_FILE })).toBe('a')
  expect(() => sendable({ path: 'a', size: LARGEST_FILE + 1 })).toThrow('视频文件过大')
})
