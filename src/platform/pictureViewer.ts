import type { showImagePreview } from 'vant/es/image-preview'
import { watch } from 'vue'
import { openFullScreen } from './fullScreen'
import { isImpatient, view } from './impatientTaps'

/** The pictures that the user tapped last; undefined once they see another page or sheet. */
let wanted: readonly string[] | undefined
watch(view, () => (wanted = undefined), { flush: 'sync' })

/**
 * Shows pictures over the whole screen, to swipe and to zoom. Resolves when the user closes them. Shows nothing if the
 * user opens another page or sheet before the first picture is loaded.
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
    if (wanted === pictures) await open(showImagePreview, pictures, first)
  } catch (error) {
    if (wanted === pictures) throw error
  }
}

function open(show: typeof showImagePreview, images: string[], startPosition: number): Promise<void> {
  return new Promise((resolve) => {
    const { screen, remove } = openFullScreen(NAME, () => viewer?.close())
    // The library closes on `touchend`, before there is a click.
    screen.addEventListener(
      'touchend',
      (event) => isImpatient(event, event.changedTouches[0]!) && event.stopPropagation(),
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

/** Names the pictures for screen readers, which the library doesn't. It adds a picture only when the user swipes to it. */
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
