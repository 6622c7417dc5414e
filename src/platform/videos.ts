import type { ChosenFile } from './chooser'
import { localPath, readFile } from './files'

export interface VideoInfo {
  width: number
  height: number
  /** In seconds. */
  duration: number
  /** In frames per second. */
  frameRate: number
  /** In kilobits per second. */
  bitrate: number
}

/** What phones record. Browsers don't tell the frame rate. */
const USUAL_FRAME_RATE = 30

export async function getVideoInfo(path: string): Promise<VideoInfo> {
  const [video, { size }] = await Promise.all([load(path), readFile(path)])
  const { videoWidth: width, videoHeight: height, duration } = video
  return { width, height, duration, frameRate: USUAL_FRAME_RATE, bitrate: (size * 8) / 1000 / duration }
}

export interface Compression extends Pick<VideoInfo, 'frameRate' | 'bitrate'> {
  /** The width and height of the copy, relative to the original. */
  resolution: number
}

const FORMATS = ['video/mp4', 'video/webm']

/**
 * Makes a smaller copy of a video. The browser plays and records it invisibly, which takes as long as the video. Returns
 * the original if the browser can't do that, or if the user leaves the app meanwhile.
 */
export async function compressVideo(
  path: string,
  { frameRate, bitrate, resolution }: Compression,
): Promise<Omit<ChosenFile, 'name'>> {
  const format = FORMATS.find((type) => globalThis.MediaRecorder?.isTypeSupported(type))
  const video = await load(path)
  const original = { path, size: (await readFile(path)).size }
  // Browsers can only play the sound of some videos.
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
    // The user may have left the app before the recording began. iPhones may mute a video that a page plays by itself.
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
      // `pause` also fires at the end.
      video.onpause = end
      // Browsers draw nothing while the app is hidden.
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

/** In milliseconds: how long to wait for the next event of a video. */
const LONGEST_WAIT = 8000

/** Resolves when the first frame is loaded. If that takes too long, the size of the video is enough. */
function load(path: string): Promise<HTMLVideoElement> {
  const video = document.createElement('video')
  video.preload = 'auto'
  // Otherwise an iPhone shows the video over the whole screen.
  video.playsInline = true
  video.src = path
  return new Promise((resolve, reject) => {
    const fail = () => reject(new Error('getVideoInfo:fail'))
    video.onloadeddata = () => resolve(video)
    video.onerror = fail
    // iPhones only load a video after this call, and no frame before it plays.
    video.load()
    setTimeout(() => (video.readyState > 0 ? resolve(video) : fail()), LONGEST_WAIT)
  })
}
