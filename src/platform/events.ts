import { Channel } from './channel'

/** Notices between pages, open to all of them. */
export interface GlobalEvents {
  stageChanged: string
  LANGUAGE_CHANGED: { lang: 'zh' | 'en' }
  /** The user has chosen a site. */
  onLbsHasBeenSelected: undefined
  /** The site with this id is current and its switches are loaded. */
  LBS_CHANGE: string
  /** The page that told of a lost network has closed: what it covered loads anew. */
  networkErrorPageLeave: undefined
}

const channel = new Channel<GlobalEvents>()

export const $on = channel.on.bind(channel) as typeof channel.on
export const $once = channel.once.bind(channel) as typeof channel.once
export const $off = channel.off.bind(channel) as typeof channel.off
export const $emit = channel.emit.bind(channel) as typeof channel.emit

/** Notices between the app's services and its pages. */
export interface BusEvents {
  /** True after a sign-in, false when a sign-in page is left without one. */
  LOGIN_COMPLETE: boolean
  REPAIR_UPDATE: { type: 'PAID' | 'CANCELLED' | 'REVIEWED' | 'INVOICE'; repair: { orderNo: string } }
  VEHICLE_ADD: true
  NOTIFICATION_UPDATE: { type: string }
}

export const EventBus = new Channel<BusEvents>()
