import { EventBus } from './events'
import { localPath } from './files'

export interface ChosenFile {
  path: string
  name: string
  /** Bytes. */
  size: number
}

export interface MediaSource {
  source: 'camera' | 'album'
}

export interface PictureChoice extends MediaSource {
  /** How many the user may choose; 1 when not given. A browser holds him to one or any number. */
  count?: number
  /** Only smaller copies are wanted. Otherwise the user may choose full size. */
  isCompressed?: boolean
  /** Called before the pictures are read, which may take a while. Nothing is read when it throws. */
  onChosen?: (count: number) => void
}

/*
 * Each rejects with "cancel" in its text when the user leaves without a file.
 */

export async function choosePictures(choice: PictureChoice): Promise<ChosenFile[]> {
  const files = await choose('chooseImage', { ...choice, accept: 'image/*' })
  const pictures = files.filter(isPicture)
  if (pictures.length < files.length) EventBus.emit('NO_PICTURE')
  if (pictures.length === 0) throw new Error('chooseImage:fail cancel')
  choice.onChosen?.(pictures.length)
  const copies: ChosenFile[] = []
  // One after the other: a photo of 12 megapixels takes 48 MB while it is read.
  for (const file of pictures) copies.push(chosen(choice.isCompressed ? await compress(file) : file))
  return copies
}

/** Browsers let the user choose others, too. Some don't know the type of an iPhone's photos. */
const isPicture = ({ type, name }: File) => type.startsWith('image/') || /\.hei[cf]$/i.test(name)

export async function chooseVideo({ source }: MediaSource): Promise<ChosenFile> {
  const [file] = await choose('chooseVideo', { source, accept: 'video/*' })
  return chosen(file!)
}

/** Files of any kind, from the phone's documents. */
export async function chooseDocuments(count = 1): Promise<ChosenFile[]> {
  return (await choose('chooseFile', { count })).map(chosen)
}

function chosen(file: File): ChosenFile {
  return { path: localPath(file), name: file.name, size: file.size }
}

interface Wanted extends Partial<MediaSource> {
  count?: number
  accept?: string
}

function choose(capability: string, { source, count = 1, accept = '' }: Wanted): Promise<File[]> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = accept
  input.multiple = count > 1
  input.hidden = true
  if (source === 'camera') input.capture = 'environment'
  // Some browsers forget an input that is not part of the document.
  document.body.append(input)
  return new Promise<File[]>((resolve, reject) => {
    const cancel = () => reject(new Error(`${capability}:fail cancel`))
    input.addEventListener('change', () => {
      const files = [...(input.files ?? [])]
      if (files.length > 0) resolve(files)
      else cancel()
    })
    input.addEventListener('cancel', cancel)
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
    picture.close()
    const { type } = file
    const copy = await canvas.convertToBlob({ type, quality: QUALITY })
    return copy.type === type && copy.size < file.size ? new File([copy], file.name, { type }) : file
  } catch {
    return file
  }
}
