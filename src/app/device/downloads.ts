import { isGateway } from '@/apis/config/call'
import { errorFormatter, failureText, type CallFailure } from '@/apis/config/failures'
import { t } from '@/lang'
import { downloadFile, keepFile, openDocument, openWithSystem, type Download } from '@/platform/files'
import { hideLoading, showLoading } from '@/platform/messages'
import { previewPictures } from '@/platform/pictureViewer'
import { getFileExt, getFilename } from '@/utils/files'
import { showModal } from '../modal'
import { navigationHere } from '../routing/navigation'

const PICTURES = ['jpg', 'jpeg', 'png', 'gif']

export interface DownloadSteps extends Pick<Download, 'header'> {
  /** The loading mask is shown. */
  before?(): void
  /** The download has ended, successfully or not. */
  complete?(): void
  /** The file was stored, or that has failed. */
  afterSave?(): void
  /** The user has closed the picture, or the document was passed to its viewer. */
  onClose?(): void
  onError?(stage: 'download' | 'open', error: unknown): void
}

/**
 * Downloads a file and opens it: pictures in the app, all others in the system's viewer. Shows failures. Resolves when
 * the file was shown, or the user has left the page.
 */
export async function downloadFileAndOpen(url: string, steps: DownloadSteps = {}): Promise<void> {
  const { isHere } = navigationHere()
  const temporaryPath = await download(url, steps, isHere)
  if (!temporaryPath) return
  const path = await keepFile(temporaryPath).catch(() => temporaryPath)
  hideLoading()
  steps.afterSave?.()
  try {
    if (!isHere()) return
    if (PICTURES.includes(getFileExt(getFilename(url)).toLowerCase())) await previewPictures([path])
    else await openDocument(path).catch(() => openWithSystem(path))
  } catch (error) {
    steps.onError?.('open', error)
    await tell(t('apis.request.fileOpenError'), error)
  } finally {
    steps.onClose?.()
  }
}

async function download(
  url: string,
  { header, before, complete, onError }: DownloadSteps,
  isHere: () => boolean,
): Promise<string | undefined> {
  showLoading(t('apis.request.fileDownloading'))
  before?.()
  try {
    return await downloadFile({ url, header: headerFor(url, header) })
  } catch (error) {
    hideLoading()
    onError?.('download', error)
    if (isHere()) await tell(t('apis.request.fileDownloadError'), error)
    return undefined
  } finally {
    complete?.()
  }
}

/** Only adds the user's token if the file is on the gateway. */
function headerFor(url: string, header: Download['header'] = {}): Download['header'] {
  const fields = Object.entries(header)
  return isGateway(url)
    ? header
    : Object.fromEntries(fields.filter(([name]) => name.toLowerCase() !== 'authorization'))
}

async function tell(title: string, error: unknown): Promise<void> {
  const content = failureText(errorFormatter(error as CallFailure))
  await showModal({ title, content, showCancel: false })
}
