import { t } from '@/lang'
import { LARGEST_FILE } from '@/lib/uploadPolicy'
import type { ChosenFile } from '@/platform/chooser'
import { compressVideo, getVideoInfo, type Compression, type VideoInfo } from '@/platform/videos'
import { getFileExt, getFilename } from '@/utils/files'

export type MediaKind = 'photo' | 'video'

const PHOTOS = ['jpg', 'jpeg', 'png', 'gif', 'bmp', 'webp', 'avif', 'heic', 'heif']

export function kindOf(address: string): MediaKind {
  return PHOTOS.includes(getFileExt(getFilename(address)).toLowerCase()) ? 'photo' : 'video'
}

/** The object store creates a picture of the first frame. */
export const posterOf = (video: string) => `${video}?x-oss-process=video/snapshot,t_0,f_jpg,w_800,m_fast`

const MB = 1_048_576
const LARGEST_AREA = 1920 * 1080
const LARGEST_BITRATE = 4096

/** Returns the settings for compressing a video. Its proportions stay the same. */
export function compressionFor({ width, height, frameRate, bitrate }: VideoInfo): Compression {
  return {
    frameRate,
    bitrate: Math.min(bitrate, LARGEST_BITRATE),
    resolution: Math.min(1, Math.sqrt(LARGEST_AREA / (width * height))),
  }
}

/** The reason why a file can't be sent, as a text for the user. */
export class MediaRefusal extends Error {}

/** Returns the path of a video, or throws if it is too large. */
export function sendable({ path, size }: Omit<ChosenFile, 'name'>, largest = LARGEST_FILE): string {
  if (size > largest) throw new MediaRefusal(t('components.ksUploader.videoTooLarge'))
  return path
}

/** Returns the path of a compressed copy, or of the original if that is smaller. `limit` is in MB. */
export async function shrinkVideo(video: ChosenFile, limit: number): Promise<string> {
  const path = sendable(video, limit * MB)
  const info = await getVideoInfo(path).catch(() => {
    throw new MediaRefusal(t('components.ksUploader.videoUnreadable'))
  })
  const copy = await compressVideo(path, compressionFor(info)).catch(() => {
    throw new MediaRefusal(t('components.ksUploader.videoNotCompressed'))
  })
  const isCopied = copy.path !== path
  if (!isCopied && video.size > LARGEST_FILE)
    throw new MediaRefusal(t('components.ksUploader.videoNotCompressed'))
  return sendable(copy.size < video.size ? copy : video)
}
