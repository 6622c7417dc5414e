import { t } from '@/lang'
import { isCancelled } from '@/platform/cancelled'
import { choosePictures, type MediaSource } from '@/platform/chooser'
import { EventBus } from '@/platform/events'
import { hideLoading, showLoading } from '@/platform/messages'
import { sizeOfPicture } from '@/platform/pictureSize'

/**
 * A photo that is quick to send, with its pixels. Nothing when the user leaves without one, or when it is damaged, which he
 * is told. Until he has chosen the sheet stays open that asked him where to take it from.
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
