import { t } from '@/lang'
import { choosePictures, isCancelled, type MediaSource } from '@/platform/chooser'
import { hideLoading, showLoading } from '@/platform/messages'

/**
 * A photo that is quick to send, nothing when the user leaves without one. Until then the sheet stays open that asked him
 * where to take it from.
 */
export async function choosePhoto(
  source: MediaSource['source'],
  closeSheet: () => void,
): Promise<string | undefined> {
  function begin(): void {
    closeSheet()
    showLoading(t('apis.request.loading'))
  }
  try {
    const [photo] = await choosePictures({ source, isCompressed: true, onChosen: begin })
    return photo?.path
  } catch (failure) {
    if (!isCancelled(failure)) throw failure
    return undefined
  } finally {
    hideLoading()
  }
}
