import type { PopupAdvertisement } from '@/apis/cms'
import { listOf, isText } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import type { CardOf } from './homePage'

const CLOSED = 'NMBTR_INACTIVE_SHOW_ADVERTISEMENT'

/** An advertisement that changes in any way is a new one, and so is it at another site. */
export function popupId(
  siteId: string,
  { updateTime }: Pick<CardOf<'popup'>, 'updateTime'>,
  { image, linkInfo, activeShowTime }: PopupAdvertisement,
): string {
  const period = activeShowTime ? activeShowTime.join('-') : 'null'
  return [siteId, image.id, linkInfo?.linkType, linkInfo?.link, updateTime, period].join('-')
}

export const closedPopups = () => storage.read(CLOSED, listOf(isText)) ?? []

/** Those that can't be kept show again at the next start. */
export const keepClosedPopups = (ids: readonly string[]) => storage.write(CLOSED, ids)
