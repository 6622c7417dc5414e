import { registerPlugin, type PluginListenerHandle } from '@capacitor/core'
import type { WeixinOrder } from '../payment'
import type { CustomerServiceChat, MiniProgramCard, MiniProgramLaunch } from '../wechat'

/*
 * The app's own plugins. Their native parts are in `android/app/src/main/java/com/velmora/plus` and in `ios/App/App`.
 */

export interface InstalledApps {
  weixin: boolean
  alipay: boolean
}

/** From an app, WeChat only accepts this form of an order. The other one is signed for a mini program. */
export type AppOrder = Extract<WeixinOrder, { partnerid: string }>

/** WeChat and Alipay. A call rejects with the reason: "not installed", "cancel -2", "6001" … */
interface PartnerAppsPlugin {
  /** Called at each start, so it must not start the libraries of WeChat and Alipay. */
  getInstalled(): Promise<InstalledApps>
  /** Both payments stay pending if the user leaves the other app without finishing. */
  payWithWeixin(options: { order: AppOrder }): Promise<void>
  payWithAlipay(options: { order: string }): Promise<void>
  /** The picture is in Base64. */
  share(card: MiniProgramCard & { picture: string }): Promise<void>
  /** `extraData` is JSON, which the mini program receives besides its path. */
  launchMiniProgram(launch: Omit<MiniProgramLaunch, 'extraData'> & { extraData?: string }): Promise<void>
  /** May also stay pending. */
  getLoginCode(): Promise<{ code: string }>
  openCustomerServiceChat(chat: CustomerServiceChat): Promise<void>
}

export const PartnerApps = registerPlugin<PartnerAppsPlugin>('PartnerApps')

/** In pixels of the app's web view. */
export interface Place {
  x: number
  y: number
  width: number
  height: number
}

/** Partner sites, each in its own web view above the app, without access to plugins. */
interface PartnerSitePlugin {
  /** The view is hidden until `show` is called. Only messages from pages of `origin` are passed on. */
  open(options: { id: number; address: string; origin: string }): Promise<void>
  /** Without a place, the view is hidden and keeps its state. */
  show(options: { id: number; place?: Place }): Promise<void>
  close(options: { id: number }): Promise<void>
  closeAll(): Promise<void>
  addListener(
    event: 'load' | 'error',
    listener: (event: { id: number }) => void,
  ): Promise<PluginListenerHandle>
  /** A record that a page of the partner's origin has posted, as JSON. */
  addListener(
    event: 'message',
    listener: (event: { id: number; record: string }) => void,
  ): Promise<PluginListenerHandle>
}

export const PartnerSite = registerPlugin<PartnerSitePlugin>('PartnerSite')

/**
 * Encodes characters that browsers leave in an address, but that iPhones before iOS 17 can't read. The host stays as it
 * is, because it may contain brackets.
 */
export const encodedForPhones = (address: string) =>
  address.replace(/^\w+:\/\/[^/?#]*|[[\]^`{|}]/g, (part, place) =>
    place === 0 ? part : encodeURIComponent(part),
  )

export interface ServiceRequest {
  url: string
  method: string
  headers: Record<string, string>
  /** In Base64. */
  body?: string
  /**
   * For a large body: the address of its file in the folder "transfers" of the phone's cache. No other file can be sent.
   */
  bodyFile?: string
  /** The name of a file in that folder for the body of the response. Without it, the body is returned as a text. */
  answerFile?: string
}

export interface ServiceAnswer {
  status: number
  /** The headers "Content-Type" and "Date"; empty if they are missing. */
  type: string
  date: string
  /** The body as a text, or the address of its file. */
  body: string
}

/**
 * Sends requests to the services. Capacitor's own plugin changes the responses: it rounds ids, and on iPhones it
 * replaces invalid JSON by an error message.
 */
interface ServicesPlugin {
  ask(request: ServiceRequest): Promise<ServiceAnswer>
}

export const Services = registerPlugin<ServicesPlugin>('Services')

interface ProxyCheckPlugin {
  isProxySet(): Promise<{ isSet: boolean }>
}

export const ProxyCheck = registerPlugin<ProxyCheckPlugin>('ProxyCheck')
