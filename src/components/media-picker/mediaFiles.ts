import { t } from '@/lang'
import { LARGEST_FILE } from '@/lib/uploadPolicy'
import type { ChosenFile } from '@/platform/chooser'
import { compressVideo, getVideoInfo, type Compression, type VideoInfo } from '@/platform/videos'
import { getFileExt } from '@/utils/files'

export type MediaKind = 'photo' | 'video'

const PHOTOS = ['jpg', 'jpeg', 'png', 'gif', 'bmp', 'webp', 'avif', 'heic', 'heif']

export function kindOf(address: string): MediaKind {
  return PHOTOS.includes(getFileExt(address).toLowerCase()) ? 'photo' : 'video'
}

/** The object store makes a picture of the first frame. */
export const posterOf = (video: string) => `${video}?x-oss-process=video/snapshot,t_0,f_jpg,w_800,m_fast`

const MB = 1_048_576
const LARGEST_AREA = 1920 * 1080
const LARGEST_BITRATE = 4096

/** How a video is recorded anew: its proportions stay. */
export function compressionFor({ width, height, frameRate, bitrate }: VideoInfo): Compression {
  return {
    frameRate,
    bitrate: Math.min(bitrate, LARGEST_BITRATE),
    resolution: Math.min(1, Math.sqrt(LARGEST_AREA / (width * height))),
  }
}

/** Why a photo or video can't be sent, in words for the user. */
export class MediaRefusal extends Error {}

/** The path of a video that isn't too large. */
export function sendable({ path, size }: Omit<ChosenFile, 'name'>, largest = LARGEST_FILE): string {
  if (size > largest) throw new MediaRefusal(t('components.ksUploader.videoTooLarge'))
  return path
}

/** The path of a copy that is quicker to send, or of the video itself when that is smaller. `limit`: MB. */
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
