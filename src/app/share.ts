import { stage } from '@/environment'
import { WECHAT } from '@/environment/settings'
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
