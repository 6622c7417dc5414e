import type { PopupAdvertisement } from '@/apis/cms'
import { listOf, isText } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import type { CardOf } from './homePage'

const CLOSED = 'NMBTR_INACTIVE_SHOW_ADVERTISEMENT'

/** Returns an id that changes with the advertisement and with the site. */
export function popupId(
  siteId: string,
  { updateTime }: Pick<CardOf<'popup'>, 'updateTime'>,
  { image, linkInfo, activeShowTime }: PopupAdvertisement,
): string {
  const period = activeShowTime ? activeShowTime.join('-') : 'null'
  return [siteId, image.id, linkInfo?.linkType, linkInfo?.link, updateTime, period].join('-')
}

export const closedPopups = () => storage.read(CLOSED, listOf(isText)) ?? []

/** If the ids can't be stored, the advertisements show again at the next start. */
export const keepClosedPopups = (ids: readonly string[]) => storage.write(CLOSED, ids)
