import type { ChosenFile } from './chooser'
import { localPath, readFile } from './files'

export interface VideoInfo {
  width: number
  height: number
  /** Seconds. */
  duration: number
  /** Pictures a second. */
  frameRate: number
  /** Kilobits a second. */
  bitrate: number
}

/** What phones record. A browser doesn't tell. */
const USUAL_FRAME_RATE = 30

export async function getVideoInfo(path: string): Promise<VideoInfo> {
  const [video, { size }] = await Promise.all([load(path), readFile(path)])
  const { videoWidth: width, videoHeight: height, duration } = video
  return { width, height, duration, frameRate: USUAL_FRAME_RATE, bitrate: (size * 8) / 1000 / duration }
}

export interface Compression extends Pick<VideoInfo, 'frameRate' | 'bitrate'> {
  /** Width and height of the copy, as a part of the video's own. */
  resolution: number
}

const FORMATS = ['video/mp4', 'video/webm']

/**
 * Makes a smaller copy. A browser records it while the video plays unseen, which takes as long as the video. One that can't,
 * or that shows another app meanwhile, gives the video back as it is.
 */
export async function compressVideo(
  path: string,
  { frameRate, bitrate, resolution }: Compression,
): Promise<Omit<ChosenFile, 'name'>> {
  const format = FORMATS.find((type) => globalThis.MediaRecorder?.isTypeSupported(type))
  const video = await load(path)
  const original = { path, size: (await readFile(path)).size }
  // Of some videos a browser plays nothing but the sound.
  if (!format || !video.videoWidth) return original

  const canvas = document.createElement('canvas')
  canvas.width = evenly(video.videoWidth * resolution)
  canvas.height = evenly(video.videoHeight * resolution)
  const context = canvas.getContext('2d')!
  let standstill: ReturnType<typeof setTimeout> | undefined
  const draw = () => {
    context.drawImage(video, 0, 0, canvas.width, canvas.height)
    clearTimeout(standstill)
    standstill = setTimeout(end, LONGEST_WAIT)
    video.requestVideoFrameCallback(draw)
  }

  const audio = new AudioContext()
  const sound = audio.createMediaStreamDestination()
  audio.createMediaElementSource(video).connect(sound)
  const copy = new MediaStream([...canvas.captureStream(frameRate).getTracks(), ...sound.stream.getTracks()])
  const recorder = new MediaRecorder(copy, { mimeType: format, videoBitsPerSecond: bitrate * 1000 })
  const parts: Blob[] = []
  let isWhole = false
  const end = () => {
    // Who left the app before the recording began may still be away.
    // An iPhone may keep back the sound when a page plays it by itself.
    isWhole = video.ended && !document.hidden && audio.state === 'running'
    if (recorder.state === 'recording') recorder.stop()
  }
  recorder.ondataavailable = ({ data }) => parts.push(data)
  try {
    await new Promise<void>((resolve, reject) => {
      const fail = () => reject(new Error('compressVideo:fail'))
      recorder.onstop = () => resolve()
      recorder.onerror = fail
      video.onerror = fail
      // A video pauses also at its end.
      video.onpause = end
      // Nothing is drawn while the user doesn't see the app.
      document.addEventListener('visibilitychange', end)
      draw()
      recorder.start()
      video.play().catch(end)
    })
  } finally {
    clearTimeout(standstill)
    document.removeEventListener('visibilitychange', end)
    video.onpause = null
    video.pause()
    void audio.close()
    for (const track of copy.getTracks()) track.stop()
  }
  if (!isWhole) return original
  const name = `video.${format.split('/')[1]}`
  const file = new File(parts, name, { type: format })
  return { path: localPath(file), size: file.size }
}

/** Encoders refuse odd sizes. */
const evenly = (length: number) => Math.round(length / 2) * 2

/** Milliseconds without a sign of life from a video. */
const LONGEST_WAIT = 8000

/** Resolves once the first picture is there, or after a while, if the video has told its size by then. */
function load(path: string): Promise<HTMLVideoElement> {
  const video = document.createElement('video')
  video.preload = 'auto'
  // An iPhone would show it over the whole screen.
  video.playsInline = true
  video.src = path
  return new Promise((resolve, reject) => {
    const fail = () => reject(new Error('getVideoInfo:fail'))
    video.onloadeddata = () => resolve(video)
    video.onerror = fail
    // iPhones load nothing before they are told to, and to save power no picture before the video plays.
    video.load()
    setTimeout(() => (video.readyState > 0 ? resolve(video) : fail()), LONGEST_WAIT)
  })
}
