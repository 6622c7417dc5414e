import { openOverlay } from './overlays'
import { openLayer } from './pages'
import './videoPlayer.css'

/** Plays a video over the whole screen. Resolves when the user closes it, rejects when it can't be played. */
export async function playVideo(address: string): Promise<void> {
  const screen = document.createElement('dialog')
  screen.className = 'video-player'
  const video = document.createElement('video')
  Object.assign(video, { src: address, controls: true, autoplay: true, playsInline: true })
  const closeButton = document.createElement('button')
  Object.assign(closeButton, { textContent: '✕', ariaLabel: '关闭 Close' })
  const close = () => screen.close()
  closeButton.onclick = close
  screen.append(video, closeButton)
  document.body.append(screen)

  const giveBack = openOverlay(screen, close)
  screen.showModal()
  const closeLayer = openLayer(close)
  try {
    await new Promise<void>((resolve, reject) => {
      screen.onclose = () => resolve()
      video.onerror = () => reject(new Error('playVideo:fail'))
    })
  } finally {
    closeLayer()
    giveBack()
    screen.remove()
  }
}
