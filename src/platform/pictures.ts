import { localPath } from './files'

export interface PictureChoice {
  source: 'camera' | 'album'
  /** How many the user may choose at most; 1 when not given. */
  count?: number
  /** Only smaller copies are wanted. Otherwise the user may choose full size. */
  isCompressed?: boolean
}

export interface ChosenPicture {
  path: string
  /** Bytes. */
  size: number
}

const CANCELLED = 'chooseImage:fail cancel'

/** Rejects with "cancel" in its text when the user leaves without a picture. */
export async function choosePictures({
  source,
  count = 1,
  isCompressed,
}: PictureChoice): Promise<ChosenPicture[]> {
  const chosen = await chooseFiles(source, count > 1)
  const files = await Promise.all(
    chosen.slice(0, count).map((file) => (isCompressed ? compress(file) : file)),
  )
  return files.map((file) => ({ path: localPath(file), size: file.size }))
}

export function isCancelled(failure: unknown): boolean {
  return failure instanceof Error && failure.message.includes('cancel')
}

function chooseFiles(source: PictureChoice['source'], multiple: boolean): Promise<File[]> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = 'image/*'
  input.multiple = multiple
  input.hidden = true
  if (source === 'camera') input.capture = 'environment'
  // Some browsers forget an input that is not part of the document.
  document.body.append(input)
  return new Promise<File[]>((resolve, reject) => {
    input.addEventListener('change', () => resolve([...(input.files ?? [])]))
    input.addEventListener('cancel', () => reject(new Error(CANCELLED)))
    input.click()
  }).finally(() => input.remove())
}

const LONGEST_EDGE = 1600
const QUALITY = 0.8

/** A smaller copy of the same type. What the browser can't read or write stays as it is. */
async function compress(file: File): Promise<File> {
  try {
    const picture = await createImageBitmap(file)
    const scale = Math.min(1, LONGEST_EDGE / Math.max(picture.width, picture.height))
    const canvas = new OffscreenCanvas(picture.width * scale, picture.height * scale)
    canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height)
    const { type } = file
    const copy = await canvas.convertToBlob({ type, quality: QUALITY })
    return copy.type === type && copy.size < file.size ? new File([copy], file.name, { type }) : file
  } catch {
    return file
  }
}
