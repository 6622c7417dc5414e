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
  Object.assign(screen, { className: 'full-screen', tabIndex: -1 })
  // Firefox before version 119 has no properties for these attributes.
  screen.setAttribute('role', 'dialog')
  screen.setAttribute('aria-modal', 'true')
  screen.setAttribute('aria-label', name)
  const cross = document.createElement('button')
  Object.assign(cross, { textContent: '✕', onclick: close })
  cross.setAttribute('aria-label', '关闭 Close')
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
