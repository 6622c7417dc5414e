import { Media } from '@capacitor-community/media'
import { Capacitor } from '@capacitor/core'
import { FileViewer } from '@capacitor/file-viewer'
import { Share } from '@capacitor/share'
import { fullName, readFile } from '../files'
import { writeTemporaryFile } from './temporaryFiles'

export { downloadFile, fullName, keepFile, localPath, nameOfFile, readFile } from '../files'

/** Copies a file for other apps, which can't read the web view's files. The phone may delete the copy. */
async function copyForOthers(path: string): Promise<string> {
  const file = await readFile(path)
  return writeTemporaryFile(`shared/${fullName(file)}`, file)
}

const ALBUM = 'VELMORA+'

export async function saveToAlbum(path: string): Promise<string> {
  const { type } = await readFile(path)
  const copy = { path: await copyForOthers(path), albumIdentifier: await ownAlbum() }
  await (type.startsWith('video/') ? Media.saveVideo(copy) : Media.savePhoto(copy))
  return path
}

/** Android phones have an album for the app's pictures. On iPhones they are among all others. */
async function ownAlbum(): Promise<string | undefined> {
  if (Capacitor.getPlatform() === 'ios') return undefined
  // Fails if the album exists.
  await Media.createAlbum({ name: ALBUM }).catch(() => undefined)
  return `${(await Media.getAlbumsPath()).path}/${ALBUM}`
}

export async function openDocument(path: string): Promise<void> {
  try {
    await FileViewer.openDocumentFromLocalPath({ path: await copyForOthers(path) })
  } catch (failure) {
    throw new Error(`openDocument:fail ${(failure as Error).message}`)
  }
}

/** The user chooses the app. */
export async function openWithSystem(path: string): Promise<void> {
  await Share.share({ files: [await copyForOthers(path)] }).catch((failure: Error) => {
    if (!/cancel/i.test(failure.message)) throw failure
  })
}
