import type { LinkInfo, WaterfallItem } from '@/apis/cms'
import type { FeatureSource } from '@/app/features/features'
import { navigationHere, pageAddress } from '@/app/routing/navigation'
import { addressOfLink } from '@/app/routing/outsideLink'
import { memberCode } from '@/app/user/member'
import { stage } from '@/environment'
import { WECHAT } from '@/environment/settings'
import { t } from '@/lang'
import { useAppStore } from '@/store/app'
import { redirectToMpInApp } from '@/utils/miniProgram'
import { stringifyQuery } from '@/utils/query'
import { reportTapped, sourceOf, type Resource } from './resourceReports'

/*
 * Opens the links of the cards. They come from outside, so only listed pages of the app and web addresses open.
 */

export interface Destination {
  /** The address or path for reports; empty if nothing opens. */
  target: string
  title: string
  open?(source: FeatureSource): Promise<unknown>
}

/** Also reports taps that open nothing. */
export function openContent(content: LinkInfo | WaterfallItem | undefined, resource: Resource): void {
  if (!content) return
  const { target, title, open } = destinationOf(content)
  reportTapped(resource, target, title)
  void open?.(sourceOf(resource))
}

type Link = Partial<LinkInfo>

/** Takes a link, or an item of the waterfall. Only the items have a name. */
export function destinationOf(content: LinkInfo | WaterfallItem): Destination {
  return 'name' in content ? destinationOfItem(content) : destinationOfLink(content)
}

function destinationOfLink(link: LinkInfo): Destination {
  const { linkType, link: target, title = '' } = link
  if (!target) return linkType === 'wxChannelsVideo' ? video(link) : { target: '', title: '' }
  switch (linkType) {
    case 'detailPage':
      return page(articleAddress(target), title)
    case 'coupon':
    case 'activity':
      return page(target)
    case 'custom':
      return page(addressOfLink(target), title)
    case 'wxMini':
      return miniProgram(link)
    default:
      return { target: '', title: '' }
  }
}

function destinationOfItem({ type, id, detail, title: _, ...link }: WaterfallItem): Destination {
  if (type === 'detailPage') return page(articleAddress(id))
  if (type === 'wxChannelsVideo') return video(link)
  if (type === 'wxMini' && link.link) return miniProgram(link)
  const isOffer = type === 'activity' || type === 'coupon'
  if (!isOffer || !detail?.pagePath) return { target: '', title: '' }
  const isGone = type === 'coupon' && detail.couponStatus === -1
  return isGone ? { target: detail.pagePath, title: '' } : page(detail.pagePath)
}

const articleAddress = (adId: string) => pageAddress('web/rich-text', { adId, cms: 'v2' })

const page = (target: string, title = ''): Destination => ({
  target,
  title,
  open(source) {
    const query = stringifyQuery({ ...source })
    return navigationHere().openAddress(target + (target.includes('?') ? query.replace('?', '&') : query))
  },
})

// --- WeChat --------------------------------------------------------------------------------------------------------

/** Only mini programs that the service has marked can be opened from the app. */
function miniProgram({ link = '', title = '', appid, originalId, wxMiniIsExternal }: Link): Destination {
  const canOpen = appid && originalId && wxMiniIsExternal
  return { target: link, title, open: canOpen ? () => launch(originalId, filled(link)) : undefined }
}

function video({ channelId, feedId, title = '' }: Link): Destination {
  // The app's mini program reads both values without decoding them.
  const path = `/pages/tabbar/home/home?finderUserName=${channelId}&feedId=${feedId}`
  return {
    target: '',
    title,
    open: channelId && feedId ? () => launch(WECHAT.originalId, path) : undefined,
  }
}

function launch(id: string, path: string): Promise<unknown> {
  return redirectToMpInApp(
    { id, type: stage === 'prod' ? 0 : 2, path },
    t('pages.tabbar.home.miniProgramFailed'),
  )
}

/** Fills the user's data into the placeholders of a path. For guests they stay empty. */
function filled(path: string): string {
  const { isLogin, userInfo } = useAppStore()
  const user = isLogin ? userInfo.data : undefined
  const values: Record<string, string | undefined> = {
    openid: user?.openId,
    mobile: user?.phoneNumber,
    vipcode: user && memberCode(),
  }
  return path.replace(/\{(openid|mobile|vipcode)\}/g, (_, name: string) =>
    encodeURIComponent(values[name] ?? ''),
  )
}
