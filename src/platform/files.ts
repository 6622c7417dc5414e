import { presetAnswer } from './devicePanel'
import { HttpFailure } from './http'
import { webAddress } from './webAddress'
import { webFetch } from './webFetch'

/*
 * A local path is an address that components and requests can load. It ends in "/" and the name of the file. It is valid
 * until the app ends.
 */

/** Keeps the `File` objects: reading a video from its address would copy it each time. */
const files = new Map<string, File>()

export function localPath(file: File): string {
  const path = `${URL.createObjectURL(file)}#/${plainName(file)}`
  files.set(path, file)
  return path
}

/**
 * Returns a name without path separators, and with an ending that identifies photos. Some photos have no ending, or a
 * rare one for JPEG.
 */
function plainName(file: File): string {
  return file.type.startsWith('image/')
    ? fullName(file).replace(/\.(jfif|jpe|pjp|pjpeg)$/i, '.jpg')
    : file.name
}

/** Returns the name with an ending that tells the file's type. The last part of a date ("2027.01.02") is no ending. */
export function fullName({ name, type }: File): string {
  const [, ending] = /\/(\w+)/.exec(type) ?? []
  return ending && !/\.(?!\d+$)\w+$/.test(name) ? `${name}.${ending}` : name
}

export function nameOfFile(path: string): string {
  return path.slice(path.lastIndexOf('/') + 1)
}

export async function readFile(path: string): Promise<File> {
  const known = files.get(path)
  if (known) return known
  const content = await (await fetch(path)).blob()
  return new File([content], nameOfFile(path), { type: content.type })
}

export interface Download {
  /** Only web addresses are loaded. */
  url: string
  header?: Record<string, string>
}

const DOWNLOAD_TIMEOUT = 60_000

/** Downloads a file and resolves with the local path of a temporary copy. */
export async function downloadFile({ url, header }: Download): Promise<string> {
  const address = webAddress(url)
  if (!address) throw new Error('downloadFile:fail invalid url')
  const signal = AbortSignal.timeout(DOWNLOAD_TIMEOUT)
  const [{ ok, status }, content] = await webFetch(address.href, { headers: header, signal }, 'file')
    .then(async (response) => [response, await response.blob()] as const)
    .catch(() => {
      throw new HttpFailure('downloadFile:fail net::ERR_FAILED')
    })
  if (!ok) throw new Error(`downloadFile:fail ${status}`)
  return localPath(new File([content], nameInAddress(address), { type: content.type }))
}

function nameInAddress({ pathname }: URL): string {
  const name = nameOfFile(pathname)
  try {
    return decodeURIComponent(name)
  } catch {
    return name
  }
}

/**
 * Stores a temporary file permanently and resolves with its new path. Browsers return the same path: they have no such
 * place.
 */
export async function keepFile(temporaryPath: string): Promise<string> {
  return temporaryPath
}

/**
 * Saves a picture or a video in the phone's album and resolves with its path there. Browsers download it instead.
 * Rejects if the user refuses access.
 */
export async function saveToAlbum(path: string): Promise<string> {
  if (presetAnswer('album') === 'refused') throw new Error('saveImageToPhotosAlbum:fail permission denied')
  await openWithSystem(path)
  return path
}

/** Types that browsers can display, except those that can run scripts on the app's origin. */
const DOCUMENTS = /^(application\/pdf|text\/plain|image\/(png|jpeg|gif|webp))\b/

/** Opens a document in the system's viewer. Rejects with "openDocument:fail" if there is none for its type. */
export async function openDocument(path: string): Promise<void> {
  const { type } = await readFile(path)
  const isShown = DOCUMENTS.test(type) && (type !== 'application/pdf' || navigator.pdfViewerEnabled)
  if (!isShown || !open(path, '_blank')) throw new Error(`openDocument:fail no viewer for ${type}`)
}

/** Passes a file to the app that the system chooses for it. Browsers download it. */
export async function openWithSystem(path: string): Promise<void> {
  const link = document.createElement('a')
  link.href = path
  link.download = nameOfFile(path)
  link.click()
}
