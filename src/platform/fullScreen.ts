import './fullScreen.css'
import { openOverlay } from './overlays'

interface FullScreen {
  /** The element to draw the content in. */
  screen: HTMLElement
  remove(): void
}

/** Covers the whole app with a black screen. Its cross, the Escape key and "back" call `close`. */
export function openFullScreen(name: string, close: () => void): FullScreen {
  const screen = document.createElement('div')
  Object.assign(screen, { className: 'full-screen', tabIndex: -1, role: 'dialog', ariaModal: 'true' })
  screen.ariaLabel = name
  const cross = document.createElement('button')
  Object.assign(cross, { textContent: '✕', ariaLabel: '关闭 Close', onclick: close })
  screen.append(cross)
  document.body.append(screen)
  const giveBack = openOverlay(screen, { close })
  screen.focus()
  return {
    screen,
    remove() {
      giveBack()
      screen.remove()
    },
  }
}
