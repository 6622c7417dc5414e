import { environment, stage } from '@/environment'
import { POINTS_MODEL_LBS } from '@/environment/projects'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { openOutside } from '@/platform/runtime'

/**
 * Opens the web page on which the user authorises points from Alipay. It identifies the member's mall by a number; 0 is
 * none.
 */
export function openAlipayPoints(memberMallId?: string): void {
  const mall = POINTS_MODEL_LBS[stage].findLast(({ lbsId }) => lbsId === memberMallId)
  const page = `h5-alipay/#/pages/aliPoints/aliPoints?type=${mall?.type ?? 0}`
  if (!openOutside(environment.aliPayPoints + page)) showToast({ title: t('apis.request.error') })
}
