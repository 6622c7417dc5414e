import { stage } from '@/environment'
import { WECHAT } from '@/environment/settings'
import { t } from '@/lang'
import { isCancelled } from '@/platform/cancelled'
import { showToast } from '@/platform/messages'
import { share } from '@/platform/wechat'
import { trackShare } from '../reports/tracking'

interface SharedPage {
  imageUrl: string
  title: string
  /** The page that the card opens in the mini program. */
  path: string
}

/** Shares a page in a WeChat chat, as a card of the app's mini program. */
export async function wxShareMiniProgram({ imageUrl, title, path }: SharedPage): Promise<void> {
  await share({
    provider: 'weixin',
    scene: 'WXSceneSession',
    type: 5,
    imageUrl,
    title,
    miniProgram: { id: WECHAT.originalId, path, type: stage === 'prod' ? 0 : 2, webUrl: WECHAT.webUrl },
  })
  trackShare(path)
}

/** Shows why WeChat has failed. No message if the user has cancelled. */
export function showWeixinFailure(failure: Error): void {
  if (!isCancelled(failure)) showToast({ title: wordsFor(failure) })
}

function wordsFor({ message }: Error): string {
  if (message.includes('not installed')) return t('components.payment.installWeixin')
  return t(message.includes('too old') ? 'components.payment.updateWeixin' : 'apis.request.error')
}

/** For the share button of a page. */
export const offerShare = (page: SharedPage) => wxShareMiniProgram(page).catch(showWeixinFailure)
