import type { showImagePreview } from 'vant/es/image-preview'
import { watch } from 'vue'
import { openFullScreen } from './fullScreen'
import { isHasty, scene } from './overlays'

/** The pictures that the user tapped on last, until he goes on to something else. */
let wanted: readonly string[] | undefined
watch(scene, () => (wanted = undefined), { flush: 'sync' })

/**
 * Shows pictures over the whole screen, to swipe and to zoom. Resolves when the user closes them, or wants them no longer
 * by the time that the first one is there.
 */
export async function previewPictures(addresses: readonly string[], first = 0): Promise<void> {
  const pictures = [...addresses]
  wanted = pictures
  try {
    const [{ showImagePreview }] = await Promise.all([
      import('vant/es/image-preview'),
      import('./pictureViewer.css'),
      canBeShown(pictures[first]!),
    ])
    if (wanted === pictures) await view(showImagePreview, pictures, first)
  } catch (error) {
    if (wanted === pictures) throw error
  }
}

function view(show: typeof showImagePreview, images: string[], startPosition: number): Promise<void> {
  return new Promise((resolve) => {
    const { screen, remove } = openFullScreen(NAME, () => viewer?.close())
    // The library closes at a touch, before there is a click.
    screen.addEventListener(
      'touchend',
      (event) => isHasty(event, event.changedTouches[0]!) && event.stopPropagation(),
      { capture: true },
    )
    const naming = new MutationObserver(() => nameParts(screen))
    naming.observe(screen, { childList: true, subtree: true })
    const viewer = show({
      images,
      startPosition,
      showIndex: images.length > 1,
      closeOnPopstate: false,
      teleport: screen,
      onClose() {
        naming.disconnect()
        remove()
        resolve()
      },
    })
  })
}

const NAME = '图片 Pictures'

/** The library names nothing that it draws, and draws each picture when it is swiped to. Its own frame says nothing. */
function nameParts(screen: Element): void {
  for (const picture of screen.querySelectorAll('img')) picture.alt = NAME
  const frame = screen.querySelector('.van-image-preview')
  frame?.setAttribute('role', 'presentation')
  frame?.removeAttribute('tabindex')
}

async function canBeShown(address: string): Promise<void> {
  const picture = new Image()
  picture.src = address
  await picture.decode().catch(() => {
    throw new Error('previewImage:fail not a picture')
  })
}
