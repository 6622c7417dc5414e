import type * as browser from '../payment'
import { PartnerApps, type InstalledApps } from './ownPlugins'

let installed: InstalledApps = { weixin: false, alipay: false }

async function look(): Promise<void> {
  installed = await PartnerApps.getInstalled()
}
void look()
// The user may leave the app to install a payment app.
document.addEventListener('visibilitychange', () => document.hidden || void look())

export const isAppInstalled: typeof browser.isAppInstalled = (name) => installed[name]

export const payWithWeixin: typeof browser.payWithWeixin = (order) =>
  pay('partnerid' in order ? PartnerApps.payWithWeixin({ order }) : Promise.reject(new Error('not for apps')))

export const payWithAlipay: typeof browser.payWithAlipay = (order) =>
  pay(PartnerApps.payWithAlipay({ order }))

const pay = (payment: Promise<void>) =>
  payment.catch((failure: Error) => {
    throw new Error(`requestPayment:fail ${failure.message}`)
  })
