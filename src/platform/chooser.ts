import { EventBus } from './events'
import { localPath } from './files'

export interface ChosenFile {
  path: string
  name: string
  /** In bytes. */
  size: number
}

export interface MediaSource {
  source: 'camera' | 'album'
}

export interface PictureChoice extends MediaSource {
  /** How many pictures the user may choose; 1 by default. Browsers can only limit the choice to one or any number. */
  count?: number
  /** Always returns smaller copies. Otherwise the user may choose the full size. */
  isCompressed?: boolean
  /** Called before the pictures are read, which may take a while. If it throws, nothing is read. */
  onChosen?: (count: number) => void
}

/*
 * All functions reject with an error that contains "cancel" when the user closes the chooser without a file.
 */

export async function choosePictures(choice: PictureChoice): Promise<ChosenFile[]> {
  const files = await choose('chooseImage', { ...choice, accept: 'image/*' })
  const pictures = files.filter(isPicture)
  if (pictures.length < files.length) EventBus.emit('NO_PICTURE')
  if (pictures.length === 0) throw new Error('chooseImage:fail cancel')
  choice.onChosen?.(pictures.length)
  const copies: ChosenFile[] = []
  // One at a time: a photo of 12 megapixels needs 48 MB while it is decoded.
  for (const file of pictures) copies.push(chosen(choice.isCompressed ? await compress(file) : file))
  return copies
}

/** Browsers also let the user choose other files. Some don't know the type of an iPhone's photos. */
const isPicture = ({ type, name }: File) => type.startsWith('image/') || /\.hei[cf]$/i.test(name)

export async function chooseVideo({ source }: MediaSource): Promise<ChosenFile> {
  const [file] = await choose('chooseVideo', { source, accept: 'video/*' })
  return chosen(file!)
}

/** Lets the user choose files of any kind. */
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
  // Some browsers drop an input that isn't part of the document.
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

/** Returns a smaller copy of the same type, or the file itself if the browser can't decode or encode it. */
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
