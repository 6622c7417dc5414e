import { downloadFile, readFile } from '../files'
import { toBase64 } from './base64'

/** As WeChat shows it. So small a picture stays far below the 128 KB that it takes. */
const WIDTH = 500
const HEIGHT = 400

/** Milliseconds after which the card does without its picture: the user waits for WeChat. */
const LONGEST = 3000

/** The picture of a card, in base 64. WeChat takes no card without one: where there is none it is white. */
export async function drawCardPicture(address: string): Promise<string> {
  const canvas = new OffscreenCanvas(WIDTH, HEIGHT)
  const context = canvas.getContext('2d')!
  context.fillStyle = '#fff'
  context.fillRect(0, 0, WIDTH, HEIGHT)
  const end = new Promise<undefined>((resolve) => setTimeout(resolve, LONGEST))
  const picture = await Promise.race([load(address), end]).catch(() => undefined)
  if (picture) {
    const scale = Math.max(WIDTH / picture.width, HEIGHT / picture.height)
    const [width, height] = [picture.width * scale, picture.height * scale]
    context.drawImage(picture, (WIDTH - width) / 2, (HEIGHT - height) / 2, width, height)
  }
  return toBase64(await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.8 }))
}

async function load(address: string): Promise<ImageBitmap> {
  // Others' servers know nothing of the app's origin.
  const path = /^https?:/i.test(address) ? await downloadFile({ url: address }) : address
  return createImageBitmap(await readFile(path))
}
