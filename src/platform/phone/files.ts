import { Media } from '@capacitor-community/media'
import { Capacitor } from '@capacitor/core'
import { FileViewer } from '@capacitor/file-viewer'
import { Share } from '@capacitor/share'
import { fullName, readFile } from '../files'
import { writeTemporaryFile } from './temporaryFiles'

export { downloadFile, fullName, keepFile, localPath, nameOfFile, readFile } from '../files'

/** Other apps can't read what the web view holds: they get a copy, which the phone may clear away. */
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

/** Android phones keep the app's pictures in a folder of its own, iPhones with all others. */
async function ownAlbum(): Promise<string | undefined> {
  if (Capacitor.getPlatform() === 'ios') return undefined
  // It may be there already.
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
