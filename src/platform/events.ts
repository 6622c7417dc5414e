import { onScopeDispose } from 'vue'
import { Channel } from './channel'

/** Notices between pages, open to all of them. */
interface PageEvents {
  stageChanged: string
  /** The user has chosen a site. */
  onLbsHasBeenSelected: undefined
  /** The site with this id is current and its switches are loaded. */
  LBS_CHANGE: string
  /** The user has cancelled an order for property bills: they are to be chosen anew. */
  cancelBillPayOrder: undefined
  /** A company was chosen on the search page; its tenant id. */
  onCompanySelected: string
  /** The number plate that the user typed on the plate page. */
  onPlateUpdate: string
  /** An application for a parking card was approved or rejected. */
  updateApplicationList: undefined
  /** The page that told of a lost network has closed: what it covered loads anew. */
  networkErrorPageLeave: undefined
  /** The user picked, or deleted, one of the invoice titles that he was offered. */
  onInvoiceTitleSelected: OfferedRecord
  onInvoiceTitleDeleted: OfferedRecord
}

interface OfferedRecord {
  id: string
  source: string
}

/** Notices between the app's services and its pages. */
interface ServiceEvents {
  /** True after a sign-in, false when a sign-in page is left without one. */
  LOGIN_COMPLETE: boolean
  /** What happened to a repair order, and those of its fields that are new. */
  REPAIR_UPDATE: {
    type: 'PAID' | 'CANCELLED' | 'REVIEWED' | 'INVOICE'
    repair: { orderNo: string; [field: string]: unknown }
  }
  VEHICLE_ADD: true
  /** The user was asked for a picture, and chose another file. */
  NO_PICTURE: undefined
  /** The phone can't hand over a picture: it is damaged, or there is no room for it. */
  PICTURE_FAILED: undefined
  /** Something that the user has sent went through, or may have, without the pages in view knowing of it. */
  SENT_ELSEWHERE: undefined
}

type Events = PageEvents & ServiceEvents

export const EventBus = new Channel<Events>()

export const $on = EventBus.on.bind(EventBus) as typeof EventBus.on
export const $once = EventBus.once.bind(EventBus) as typeof EventBus.once
export const $off = EventBus.off.bind(EventBus) as typeof EventBus.off
export const $emit = EventBus.emit.bind(EventBus) as typeof EventBus.emit

/** Hears of an event for as long as the component stands, so at the longest as its page. */
export function onEvent<Name extends keyof Events>(
  name: Name,
  listener: (payload: Events[Name]) => unknown,
): void {
  EventBus.on(name, listener)
  onScopeDispose(() => EventBus.off(name, listener))
}
