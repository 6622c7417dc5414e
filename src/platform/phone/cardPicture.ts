import { downloadFile, readFile } from '../files'
import { toBase64 } from './base64'

/** The width at which WeChat shows the picture. The file is then far below WeChat's limit of 128 KB. */
const WIDTH = 500
const HEIGHT = 400

/** In milliseconds: after this time the card is sent without its picture. */
const LONGEST = 3000

/** Returns the picture of a card in Base64. WeChat requires one, so it is white if there is none. */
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
  // Other servers don't allow the app's origin, so the phone downloads the picture.
  const path = /^https?:/i.test(address) ? await downloadFile({ url: address }) : address
  return createImageBitmap(await readFile(path))
}
