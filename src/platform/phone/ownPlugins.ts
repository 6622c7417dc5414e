import { registerPlugin, type PluginListenerHandle } from '@capacitor/core'
import type { WeixinOrder } from '../payment'
import type { CustomerServiceChat, MiniProgramCard, MiniProgramLaunch } from '../wechat'

/*
 * What no ready-made plugin does. The other halves lie in `android/app/src/main/java/com/velmora/plus` and in
 * `ios/App/App`.
 */

export interface InstalledApps {
  weixin: boolean
  alipay: boolean
}

/** WeChat takes no order of the other form from an app: it names no merchant, and is signed for a mini program. */
export type AppOrder = Extract<WeixinOrder, { partnerid: string }>

/** WeChat and Alipay. A call rejects with what becomes of it: "not installed", "cancel -2", "6001" … */
interface PartnerAppsPlugin {
  /** Those that are on the phone. The app asks at each start, so this must not start their makers' libraries. */
  getInstalled(): Promise<InstalledApps>
  /** Neither payment ends when the user doesn't come back by the other app's own way. */
  payWithWeixin(options: { order: AppOrder }): Promise<void>
  payWithAlipay(options: { order: string }): Promise<void>
  /** The picture is in base 64. */
  share(card: MiniProgramCard & { picture: string }): Promise<void>
  /** What the mini program gets beside its path is JSON. */
  launchMiniProgram(launch: Omit<MiniProgramLaunch, 'extraData'> & { extraData?: string }): Promise<void>
  /** Like a payment, it may never end. */
  getLoginCode(): Promise<{ code: string }>
  openCustomerServiceChat(chat: CustomerServiceChat): Promise<void>
}

export const PartnerApps = registerPlugin<PartnerAppsPlugin>('PartnerApps')

/** Pixels of the app's own view. */
export interface Place {
  x: number
  y: number
  width: number
  height: number
}

/** Sites of others, each in a view of its own above the app, from which no plugin can be reached. */
interface PartnerSitePlugin {
  /** The view is hidden until it gets its place. Only pages of this origin are heard. */
  open(options: { id: number; address: string; origin: string }): Promise<void>
  /** Without a place the view hides and keeps its state. */
  show(options: { id: number; place?: Place }): Promise<void>
  close(options: { id: number }): Promise<void>
  closeAll(): Promise<void>
  addListener(
    event: 'load' | 'error',
    listener: (event: { id: number }) => void,
  ): Promise<PluginListenerHandle>
  /** A record that a page at the opened origin posted, as JSON. */
  addListener(
    event: 'message',
    listener: (event: { id: number; record: string }) => void,
  ): Promise<PluginListenerHandle>
}

export const PartnerSite = registerPlugin<PartnerSitePlugin>('PartnerSite')

/** Browsers leave in an address what iPhones before iOS 17 don't read. Only a host may have brackets. */
export const phoneAddress = (address: string) =>
  address.replace(/^\w+:\/\/[^/?#]*|[[\]^`{|}]/g, (part, place) =>
    place === 0 ? part : encodeURIComponent(part),
  )

export interface ServiceRequest {
  url: string
  method: string
  headers: Record<string, string>
  /** In base 64. */
  body?: string
  /** Or the address of the file that has it, in the folder "transfers" of the phone's cache: no other can be sent. */
  bodyFile?: string
  /** The name of a file there that may take the answer's body. Without one it comes as text. */
  answerFile?: string
}

export interface ServiceAnswer {
  status: number
  /** Its "Content-Type" and "Date", empty when it has none. */
  type: string
  date: string
  /** A text, or an address that has the file. */
  body: string
}

/**
 * Asks services and hands over what they answer. Capacitor's own plugin hands over what it makes of that: ids are
 * rounded, and on an iPhone a text that isn't the JSON it claims to be gives way to an error's words.
 */
interface ServicesPlugin {
  ask(request: ServiceRequest): Promise<ServiceAnswer>
}

export const Services = registerPlugin<ServicesPlugin>('Services')

interface ProxyCheckPlugin {
  isProxySet(): Promise<{ isSet: boolean }>
}

export const ProxyCheck = registerPlugin<ProxyCheckPlugin>('ProxyCheck')
