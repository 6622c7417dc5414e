import { Camera, CameraResultType, CameraSource, type GalleryPhoto } from '@capacitor/camera'
import { isCancelled, type ChosenFile, type PictureChoice } from '../chooser'
import { localPath, readFile } from '../files'
import { mayUseCamera } from './permissions'

// For these the web view has the phone's own choosers.
export { chooseDocuments, chooseVideo, isCancelled } from '../chooser'

const SMALLER = { width: 1600, height: 1600, quality: 80 }

export async function choosePictures(choice: PictureChoice): Promise<ChosenFile[]> {
  const photos = await pick(choice).catch((failure: Error) => {
    throw isCancelled(failure) ? new Error('chooseImage:fail cancel') : failure
  })
  return Promise.all(
    photos.map(async ({ webPath }) => {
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
  if (!(await mayUseCamera())) throw new Error('chooseImage:fail permission denied')
  const options = { source: CameraSource.Camera, resultType: CameraResultType.Uri, ...size }
  const { webPath } = await Camera.getPhoto(options)
  return webPath ? [{ webPath }] : []
}
