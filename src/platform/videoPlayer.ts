import { openFullScreen } from './fullScreen'

/** Plays a video over the whole screen. Resolves when the user closes it; rejects if it can't be played. */
export async function playVideo(address: string): Promise<void> {
  const video = document.createElement('video')
  Object.assign(video, { src: address, controls: true, autoplay: true, playsInline: true })
  let close = () => {}
  const watched = new Promise<void>((resolve, reject) => {
    close = resolve
    video.onerror = () => reject(new Error('playVideo:fail'))
  })
  const { screen, remove } = openFullScreen('视频 Video', close)
  screen.append(video)
  await watched.finally(remove)
}
