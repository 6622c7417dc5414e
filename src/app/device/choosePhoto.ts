import { t } from '@/lang'
import { isCancelled } from '@/platform/cancelled'
import { choosePictures, type MediaSource } from '@/platform/chooser'
import { EventBus } from '@/platform/events'
import { hideLoading, showLoading } from '@/platform/messages'
import { sizeOfPicture } from '@/platform/pictureSize'

/**
 * Lets the user choose a photo, and returns a small copy with its size in pixels. Returns undefined if the user
 * cancels, or after a message if the photo is damaged. The sheet that asked for the source closes once a photo is
 * chosen.
 */
export async function choosePhoto(
  source: MediaSource['source'],
  closeSheet: () => void,
): Promise<{ path: string; width: number; height: number } | undefined> {
  function begin(): void {
    closeSheet()
    showLoading(t('apis.request.loading'))
  }
  try {
    const [photo] = await choosePictures({ source, isCompressed: true, onChosen: begin })
    const size = photo && (await sizeOfPicture(photo.path).catch(() => undefined))
    if (size) return { path: photo.path, ...size }
    EventBus.emit('NO_PICTURE')
    return undefined
  } catch (failure) {
    if (!isCancelled(failure)) throw failure
    return undefined
  } finally {
    hideLoading()
  }
}
