import { stage } from '@/environment'
import { WECHAT } from '@/environment/settings'
import { t } from '@/lang'
import { isCancelled } from '@/platform/chooser'
import { showToast } from '@/platform/messages'
import { share } from '@/platform/wechat'
import { trackShare } from './tracking'

interface SharedPage {
  imageUrl: string
  title: string
  /** Page of the mini program that the card opens. */
  path: string
}

/** Shares a page into a WeChat chat, as a card of the product's mini program. */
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

/** For the button that shares a page. Who gives up knows it; anybody else reads why nothing happens. */
export async function offerShare(page: SharedPage): Promise<void> {
  await wxShareMiniProgram(page).catch((failure: Error) => {
    if (isCancelled(failure)) return
    const isMissing = failure.message.includes('not installed')
    showToast({ title: t(isMissing ? 'components.payment.installWeixin' : 'apis.request.error') })
  })
}
