import { onScopeDispose } from 'vue'
import { Channel } from './channel'

/** Events that pages send to each other. */
interface PageEvents {
  stageChanged: string
  /** The user has chosen a site. */
  onLbsHasBeenSelected: undefined
  /** The site with this id is current and its switches are loaded. */
  LBS_CHANGE: string
  /** The user has cancelled an order for property bills, so the bills can be chosen again. */
  cancelBillPayOrder: undefined
  /** A company was chosen on the search page: its tenant id. */
  onCompanySelected: string
  /** The number plate that the user has typed on the plate page. */
  onPlateUpdate: string
  /** An application for a parking card was approved or rejected. */
  updateApplicationList: undefined
  /** The page that reports a lost connection has closed. The page below it loads again. */
  networkErrorPageLeave: undefined
  /** The user has picked or deleted one of the offered invoice titles. */
  onInvoiceTitleSelected: OfferedRecord
  onInvoiceTitleDeleted: OfferedRecord
}

interface OfferedRecord {
  id: string
  source: string
}

/** Events that the app's services send to its pages. */
interface ServiceEvents {
  /** True after a sign-in, false if the user left the sign-in page without one. */
  LOGIN_COMPLETE: boolean
  /** What has happened to a repair order, with its changed fields. "LOADED": its page has loaded it. */
  REPAIR_UPDATE: {
    type: 'LOADED' | 'PAID' | 'CANCELLED' | 'REVIEWED' | 'INVOICE'
    repair: { orderNo: string; [field: string]: unknown }
  }
  VEHICLE_ADD: true
  /** The user was asked for a picture and has chosen another kind of file. */
  NO_PICTURE: undefined
  /** The phone can't provide the picture: it is damaged, or the phone is full. */
  PICTURE_FAILED: undefined
  /** Something was sent, or may have been sent, from another page than the current one. Visible lists load again. */
  SENT_ELSEWHERE: undefined
}

type Events = PageEvents & ServiceEvents

export const EventBus = new Channel<Events>()

/** Listens to an event until the component is unmounted. */
export function onEvent<Name extends keyof Events>(
  name: Name,
  listener: (payload: Events[Name]) => unknown,
): void {
  EventBus.on(name, listener)
  onScopeDispose(() => EventBus.off(name, listener))
}
