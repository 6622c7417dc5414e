import { nextTick } from 'vue'
import { openOverlay } from './overlays'
import { openLayer } from './pages'

let viewing: Promise<void> | undefined

/**
 * Shows pictures over the whole screen, to swipe and to zoom. Resolves when the user closes them. There is one viewer: a
 * second tap while it opens changes nothing.
 */
export function previewPictures(addresses: readonly string[], first = 0): Promise<void> {
  viewing ??= view(addresses, first).finally(() => (viewing = undefined))
  return viewing
}

async function view(addresses: readonly string[], first: number): Promise<void> {
  const [{ showImagePreview }] = await Promise.all([
    import('vant/es/image-preview'),
    import('./pictureViewer.css'),
    canBeShown(addresses[first]!),
  ])
  const naming = new MutationObserver(nameParts)
  naming.observe(document.body, { childList: true, subtree: true })
  await new Promise<void>((resolve) => {
    const closeLayer = openLayer(() => viewer?.close())
    const viewer = showImagePreview({
      images: [...addresses],
      startPosition: first,
      showIndex: addresses.length > 1,
      closeable: true,
      closeOnPopstate: false,
      onClose() {
        giveBack()
        naming.disconnect()
        closeLayer()
        resolve()
      },
    })
    let giveBack = () => {}
    void nextTick(() => {
      const screen = document.querySelector<HTMLElement>('.van-image-preview')
      if (!screen) return
      giveBack = openOverlay(screen, () => viewer?.close())
      screen.focus()
    })
  })
}

const NAMES = {
  '.van-image-preview, .van-image-preview img': '图片 Pictures',
  '.van-image-preview__close-icon, .van-image-preview__overlay': '关闭 Close',
}

/** The library names nothing that it draws, and draws each picture when it is swiped to. */
function nameParts(): void {
  for (const [parts, name] of Object.entries(NAMES))
    for (const part of document.querySelectorAll(parts)) part.ariaLabel = name
}

async function canBeShown(address: string): Promise<void> {
  const picture = new Image()
  picture.src = address
  await picture.decode().catch(() => {
    throw new Error('previewImage:fail not a picture')
  })
}
