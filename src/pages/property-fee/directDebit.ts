import { getRoomDirectDebitsInfo, type BillRoom } from '@/apis/billing'
import { getPayOptionsAPI, getWechatLifeConfigAPI, postWechatPayUserRoomProxyAPI } from '@/apis/payment'
import { WECHAT } from '@/environment/settings'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { redirectToMpInApp } from '@/utils/miniProgram'

/*
 * Automatic payment of a room is set up in a mini program of WeChat, which needs to know whose bills it is about.
 */

export interface DirectDebit {
  isSigned: boolean
  /** The property company supports automatic payment. */
  isOffered: boolean
  /** The page of the mini program for this room; empty if WeChat doesn't know the room. */
  path: string
}

export async function findDirectDebit({ projectId, buildingId, roomId }: BillRoom): Promise<DirectDebit> {
  const { signedDirectDebits } = await getRoomDirectDebitsInfo(roomId)
  if (signedDirectDebits) return { isSigned: true, isOffered: false, path: '' }
  const options = await getPayOptionsAPI(projectId, 'BILLING', buildingId, '')
  const isOffered = options.some(({ name }) => name === 'WECHATPAY_DIRECT_DEBIT')
  // The offer is shown even if the path can't be loaded.
  const path = isOffered ? await findPath(buildingId, roomId).catch(() => '') : ''
  return { isSigned: false, isOffered, path }
}

async function findPath(buildingId: string, roomId: string): Promise<string> {
  const { institutionId, cityId, paymentItemIds } = await getWechatLifeConfigAPI(buildingId)
  if (!institutionId || !cityId || !paymentItemIds.APP) {
    showToast({ title: t('pages.packageProfile.propertyPayment.billList.noDirectDebit') })
    return ''
  }
  const { billKey } = await postWechatPayUserRoomProxyAPI(roomId)
  if (!billKey) {
    showToast({ title: t('pages.packageProfile.propertyPayment.billList.noDirectDebitForRoom') })
    return ''
  }
  return signingPage({
    from: institutionId,
    company_id: paymentItemIds.APP,
    bill_key: billKey,
    city_id: cityId,
  })
}

type SigningFields = Partial<Record<'from' | 'company_id' | 'bill_key' | 'city_id', string>>

export function signingPage({ from, company_id, bill_key, city_id }: SigningFields): string {
  if (!from || !company_id || !bill_key || !city_id) return ''
  const fields = new URLSearchParams({ from, page: 'indirect-entrust-sign', company_id, bill_key, city_id })
  return `main/guide/guide?${fields}`
}

/** Without a path, tells the user that it isn't possible. */
export async function openSigningPage(path: string): Promise<void> {
  const failText = t('pages.packageProfile.propertyPayment.billList.toWxFeeMpErrorLaunchFail')
  if (path) await redirectToMpInApp({ id: WECHAT.utilitiesMiniProgram, type: 0, path }, failText)
  else showToast({ title: failText })
}
