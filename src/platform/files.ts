import { presetAnswer } from './devicePanel'
import { HttpFailure } from './http'
import { webAddress } from './webAddress'
import { webFetch } from './webFetch'

/*
 * A local path is an address that views and calls can load. It ends in "/" and the file's name; the file is
 * there for as long as the app runs.
 */

/** The addresses alone would have a whole video copied each time that it is read. */
const files = new Map<string, File>()

export function localPath(file: File): string {
  const path = `${URL.createObjectURL(file)}#/${plainName(file)}`
  files.set(path, file)
  return path
}

/** By the end of its name everybody knows a photo as one. Some come without, or with one of the rare ends for a JPEG. */
function plainName(file: File): string {
  return file.type.startsWith('image/')
    ? fullName(file).replace(/\.(jfif|jpe|pjp|pjpeg)$/i, '.jpg')
    : file.name
}

/** With an ending, by which others tell what the file is. That of a date ("2027.01.02") is none. */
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

/** Resolves with the local path of a temporary file. */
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

/** Keeps a temporary file for good and resolves with its new path. A browser has no other place for it. */
export async function keepFile(temporaryPath: string): Promise<string> {
  return temporaryPath
}

/**
 * Puts a picture or a video into the phone's album and resolves with its path there; a browser has its downloads for
 * that. Rejects when the user doesn't allow it.
 */
export async function saveToAlbum(path: string): Promise<string> {
  if (presetAnswer('album') === 'refused') throw new Error('saveImageToPhotosAlbum:fail permission denied')
  await openWithSystem(path)
  return path
}

/** What a browser shows by itself, less what could run scripts in the app's name. */
const DOCUMENTS = /^(application\/pdf|text\/plain|image\/(png|jpeg|gif|webp))\b/

/** Shows a document in the system's viewer. Rejects with "openDocument:fail" where there is none for it. */
export async function openDocument(path: string): Promise<void> {
  const { type } = await readFile(path)
  const isShown = DOCUMENTS.test(type) && (type !== 'application/pdf' || navigator.pdfViewerEnabled)
  if (!isShown || !open(path, '_blank')) throw new Error(`openDocument:fail no viewer for ${type}`)
}

/** Hands a file to the app that the system has for it; a browser puts it among the user's downloads. */
export async function openWithSystem(path: string): Promise<void> {
  const link = document.createElement('a')
  link.href = path
  link.download = nameOfFile(path)
  link.click()
}
