import { getCurrentLang } from '@/lang'
import { LARGEST_FILE } from '@/lib/uploadPolicy'
import type { ChosenFile } from '@/platform/chooser'
import { compressVideo, getVideoInfo, type Compression, type VideoInfo } from '@/platform/videos'
import { getFileExt } from '@/utils/files'

export type MediaKind = 'photo' | 'video'

const PHOTOS = ['jpg', 'jpeg', 'png', 'gif', 'webp', 'heic']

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
  if (size > largest) throw new MediaRefusal(videoTexts().tooLarge)
  return path
}

/** The path of a copy that is quicker to send, or of the video itself when that is smaller. `limit`: MB. */
export async function shrinkVideo(video: ChosenFile, limit: number): Promise<string> {
  const path = sendable(video, limit * MB)
  const info = await getVideoInfo(path).catch(() => {
    throw new MediaRefusal(videoTexts().unreadable)
  })
  const copy = await compressVideo(path, compressionFor(info)).catch(() => {
    throw new MediaRefusal(videoTexts().notCompressed)
  })
  const isCopied = copy.path !== path
  if (!isCopied && video.size > LARGEST_FILE) throw new MediaRefusal(videoTexts().notCompressed)
  return sendable(copy.size < video.size ? copy : video)
}

const VIDEO_TEXTS = {
  zh: {
    tooLarge: '视频文件过大',
    unreadable: '获取视频信息失败',
    compressing: '压缩中...',
    notCompressed: '压缩视频失败',
    notChosen: '选择视频失败',
  },
  en: {
    tooLarge: 'This video is too large',
    unreadable: 'This video can’t be read',
    compressing: 'Compressing...',
    notCompressed: 'This video could not be compressed',
    notChosen: 'Could not choose the video',
  },
}

export const videoTexts = () => VIDEO_TEXTS[getCurrentLang()]
