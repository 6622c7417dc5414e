import { takeFailureText } from '@/apis/config/failures'
import { bonusPhotoUpload, qrCodeAutoPoints, type NoPoints } from '@/apis/points'
import { uploadFiles } from '@/app/device/uploads'
import { t } from '@/lang'

/** Returns the sale in the QR code of a receipt; undefined for other codes. */
export function saleOf(text: string): string | undefined {
  const pairs = text.split('?')[1]?.split('&') ?? []
  return pairs.map((pair) => pair.split('=')).find(([name, value]) => name === 'saleId' && value)?.[1]
}

/** Claims the points of a sale. Returns the text for the user. */
export async function claimPoints(billFileName: string): Promise<string> {
  const answer = await qrCodeAutoPoints({ billFileName }).catch(whyRefused)
  if (typeof answer === 'object' && answer.errorCode) return answer.errorMessage || t('apis.request.error')
  const points = Number(answer)
  if (Number.isNaN(points)) throw new Error()
  const texts = 'pages.autoPoints.selfServicePoints.ScanPointsSuccess'
  return points === 0 ? t(`${texts}0`) : t(`${texts}1`) + points + t(`${texts}2`)
}

/** Some refusals have their reason in `data`, where the points usually are. */
function whyRefused(failure: { data?: Partial<NoPoints> }): NoPoints {
  const errorMessage = failure.data?.errorMessage
  if (!errorMessage) throw failure
  takeFailureText(failure)
  return { errorCode: 'REFUSED', errorMessage }
}

/** Sends the photo of a receipt to be checked. */
export async function sendPhoto(path: string): Promise<void> {
  const { urlReturnArr } = await uploadFiles([path])
  await bonusPhotoUpload({ imgUrl: urlReturnArr[0]! })
}
