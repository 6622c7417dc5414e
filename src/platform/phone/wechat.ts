import type * as browser from '../wechat'
import { PartnerApps } from './ownPlugins'

export const share: typeof browser.share = (card) => told('share', PartnerApps.share(card))

export const getShareServices: typeof browser.getShareServices = async () => {
  const { weixin } = await told('getServices', PartnerApps.getInstalled())
  return weixin ? [{ id: 'weixin', launchMiniProgram }] : []
}

const launchMiniProgram: browser.ShareService['launchMiniProgram'] = (launch) =>
  told('launchMiniProgram', PartnerApps.launchMiniProgram(launch))

export const getLoginCode: typeof browser.getLoginCode = async () =>
  (await told('login', PartnerApps.getLoginCode())).code

export const openCustomerServiceChat: typeof browser.openCustomerServiceChat = (chat) =>
  told('openCustomerServiceChat', PartnerApps.openCustomerServiceChat(chat))

const told = <Answer>(call: string, answer: Promise<Answer>) =>
  answer.catch((failure: Error) => {
    throw new Error(`${call}:fail ${failure.message}`)
  })
