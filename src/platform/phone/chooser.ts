import { Camera, CameraResultType, CameraSource, type GalleryPhoto } from '@capacitor/camera'
import { isCancelled } from '../cancelled'
import * as browser from '../chooser'
import type { ChosenFile, MediaSource, PictureChoice } from '../chooser'
import { EventBus } from '../events'
import { localPath, readFile } from '../files'
import { explainRefusal, explainRefusedAlbum, needCamera } from './permissions'

export { chooseDocuments } from '../chooser'

/** The web view opens the phone's camera app, which asks for permission itself. */
export async function chooseVideo({ source }: MediaSource): Promise<ChosenFile> {
  try {
    return await browser.chooseVideo({ source })
  } catch (failure) {
    if (source === 'camera') await explainRefusal()
    throw failure
  }
}

const SMALLER = { width: 1600, height: 1600, quality: 80 }

export async function choosePictures(choice: PictureChoice): Promise<ChosenFile[]> {
  if (choice.source === 'camera') await needCamera('chooseImage')
  const picked = await pick(choice).catch(async (failure: Error) => {
    // The phone's own message is meant for developers.
    if (failure.message.includes('denied access to photos')) await explainRefusedAlbum()
    else if (!isCancelled(failure)) EventBus.emit('PICTURE_FAILED')
    throw new Error('chooseImage:fail cancel')
  })
  // Some Android phones let the user pick more pictures than allowed. `onChosen` can refuse them, as in a browser.
  choice.onChosen?.(picked.length)
  return Promise.all(
    picked.slice(0, choice.count ?? 1).map(async ({ webPath }) => {
      const file = await readFile(webPath)
      return { path: localPath(file), name: file.name, size: file.size }
    }),
  )
}

async function pick({
  source,
  count = 1,
  isCompressed,
}: PictureChoice): Promise<Pick<GalleryPhoto, 'webPath'>[]> {
  const size = isCompressed ? SMALLER : {}
  if (source === 'album') return (await Camera.pickImages({ limit: count, ...size })).photos
  const options = { source: CameraSource.Camera, resultType: CameraResultType.Uri, ...size }
  const { webPath } = await Camera.getPhoto(options)
  return webPath ? [{ webPath }] : []
}
