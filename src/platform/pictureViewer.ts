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
  await new Promise<void>((resolve) => {
    const closeLayer = openLayer(() => viewer?.close())
    const viewer = showImagePreview({
      images: [...addresses],
      startPosition: first,
      showIndex: addresses.length > 1,
      closeable: true,
      closeOnPopstate: false,
      onClose() {
        closeLayer()
        resolve()
      },
    })
  })
}

async function canBeShown(address: string): Promise<void> {
  const picture = new Image()
  picture.src = address
  await picture.decode().catch(() => {
    throw new Error('previewImage:fail not a picture')
  })
}
