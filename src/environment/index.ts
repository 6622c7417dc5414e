import { EventBus } from '@/platform/events'
import { isText } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { ETCP, HOSTS, STAGES, type Stage } from './settings'

export type { Stage } from './settings'

export interface Environment {
  /** Base address of the service gateway. */
  api: string
  /** Public bucket for uploads, ending in "/". */
  aliyunPublicPath: string
  websocketVerifyQrcode: string
  /** The version file that the update check reads. */
  appVersionJson: string
  trackingBaseUrl: string
  trackingRemarkPre: string
  monitoringUrl: string
  errorReports: string
  eventH5: string
  specialOfferH5: string
  couponH5: string
  aliPayPoints: string
  TPARKING_H5_URL: string
  MONTHLY_PARKING_FRONTEND_URL: string
  ETCP_APPID: string
  ETCP_ENV_VERSION: 'trial' | 'release'
  ETCP_AliPay_APPID: string
  FEEDBACK_H5_URL: string
  FLEXIBLE_H5_URL: string
  LEASE_H5_URL: string
  questionnaireH5: string
  CRM_URL: string
  surveyH5: string
}

function environmentOf(stage: Stage): Environment {
  const hosts = HOSTS[stage]
  const isReleased = stage === 'sl' || stage === 'prod'
  const isManaged = isReleased || stage === 'qa'
  return {
    api: isManaged ? `${hosts.apiManagement}/c/api` : `${hosts.gateway}/api`,
    aliyunPublicPath: wholeAddress(`${hosts.bucket}/`),
    websocketVerifyQrcode: webSocketAddress(`${hosts.gateway}/api/ws-access/v1/qrcode/`),
    appVersionJson: wholeAddress(hosts.packages + (isReleased ? '/app_info.json' : '/app/app_info.json')),
    trackingBaseUrl: `${hosts.analytics}/sa.gif`,
    trackingRemarkPre: stage === 'prod' ? 'online' : stage,
    monitoringUrl: `${hosts.monitoring}/monitoring?`,
    errorReports: `${hosts.monitoring}/errors`,
    eventH5: wholeAddress(hosts.events),
    specialOfferH5: wholeAddress(hosts.specialOffer),
    couponH5: wholeAddress(hosts.coupons),
    aliPayPoints: wholeAddress(`${hosts.points}/`),
    TPARKING_H5_URL: wholeAddress(`${hosts.consumer}/tparking/wxV2/home`),
    MONTHLY_PARKING_FRONTEND_URL: wholeAddress(`${hosts.consumer}/monthly-parking`),
    ETCP_APPID: isReleased ? ETCP.appId : ETCP.testAppId,
    ETCP_ENV_VERSION: isReleased ? 'release' : 'trial',
    ETCP_AliPay_APPID: ETCP.alipayAppId,
    FEEDBACK_H5_URL: wholeAddress(hosts.feedback),
    FLEXIBLE_H5_URL: wholeAddress(hosts.flexibleSpace),
    LEASE_H5_URL: wholeAddress(hosts.lease),
    questionnaireH5: wholeAddress(hosts.questionnaires),
    // Stage "lt" has no CRM of its own.
    CRM_URL: stage === 'lt' ? HOSTS.prod.crm : hosts.crm,
    surveyH5: wholeAddress(hosts.survey),
  }
}

/** Makes an address absolute, since other apps and browsers open it, too. */
function wholeAddress(address: string): string {
  const url = new URL(address, location.origin)
  // "partners.localhost" is another name of the local server, which also serves the app.
  if (url.hostname.endsWith('.localhost')) url.port = location.port
  // `URL` adds a "/" to a bare host. It has to go, because paths are appended.
  return address.endsWith('/') ? url.href : url.href.replace(/\/$/, '')
}

function webSocketAddress(address: string): string {
  return wholeAddress(address).replace(/^http/, 'ws')
}

const KEY_STAGE_SELECTED = 'STAGE_SELECCTED'
export const KEY_SITE_SELECTED = 'SITE_SELECTED'
export const KEY_WX_FEE_MP_ENV = 'KEY_WX_FEE_MP_ENV'

const isStage = (name: unknown): name is Stage => STAGES.some((stage) => stage === name)

const buildStage: Stage = isStage(import.meta.env.MODE) ? import.meta.env.MODE : 'qa'

/** A release always uses its own stage. In other builds the developer page can choose another one. */
function stageAtStart(): Stage {
  const chosen = buildStage === 'prod' ? undefined : storage.read(KEY_STAGE_SELECTED)
  return isStage(chosen) ? chosen : buildStage
}

export let stage = stageAtStart()
export let environment = environmentOf(stage)
export let appVersionJson = versionFile()

export const shortVersionName = import.meta.env.VITE_VERSION ?? '4.0.0'
export const longVersionName = import.meta.env.VITE_LONG_VERSION ?? ''
/** Turns monitoring on in stage "dev", where it is off by default. */
export const ARMS_STARTED = import.meta.env.VITE_ARMS_STARTED === 'true'
export const robotFoodDeliveryVersion = 'release'

function versionFile(): string {
  return import.meta.env.VITE_VERSION_FILE ?? environment.appVersionJson
}

export function changeStage(name: Stage): void {
  refuseInRelease()
  stage = name
  environment = environmentOf(name)
  EventBus.emit('stageChanged', name)
  appVersionJson = versionFile()
}

/** Takes effect at the next start. */
export function saveStage(name: Stage): void {
  refuseInRelease()
  storage.write(KEY_STAGE_SELECTED, name)
}

function refuseInRelease(): void {
  if (buildStage === 'prod') throw new Error('A release keeps its stage')
}

export function saveSite(code: string): void {
  storage.write(KEY_SITE_SELECTED, code)
}

export function addStageChangeListener(listener: (name: string) => void): { remove(): void } {
  EventBus.on('stageChanged', listener)
  return { remove: () => EventBus.off('stageChanged', listener) }
}

export function getWxFeeMpEnvVersion(): string {
  return storage.read(KEY_WX_FEE_MP_ENV, isText) ?? ''
}
