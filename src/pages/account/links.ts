import { feedbackConfigDetailAPI } from '@/apis/feedback'
import { showWeixinFailure } from '@/app/device/share'
import { openFeature } from '@/app/features/features'
import { showModal } from '@/app/modal'
import { navigationHere } from '@/app/routing/navigation'
import type { PageName } from '@/app/routing/pages'
import { whileLoading } from '@/app/whileLoading'
import { environment, stage } from '@/environment'
import { VELMORA_ON_MODEL_BRAND } from '@/environment/projects'
import { CUSTOMER_SERVICE_CHAT, WECHAT } from '@/environment/settings'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { openCustomerServiceChat } from '@/platform/wechat'
import { useAppStore } from '@/store/app'
import { redirectToMpInApp } from '@/utils/miniProgram'
import { queryStringToObject } from '@/utils/query'
import { QUESTIONNAIRES } from './menu'

/*
 * Opens the targets of the account tab. Some require a signed-in user, an identity at the current site, or a feature
 * that the site offers.
 */

export async function openRow(page: PageName, needLogin = false): Promise<void> {
  const { navigateTo, signInFirst } = navigationHere()
  const open = () => navigateTo(page)
  await (needLogin && !useAppStore().isLogin ? signInFirst(open) : open())
}

/** Opens an entry of the content management. They all require a signed-in user. */
export async function openContent(link: string, name: string): Promise<void> {
  const { navigateTo, openAddress, signInFirst } = navigationHere()
  if (!useAppStore().isLogin) return void signInFirst(() => openContent(link, name))
  if (link === QUESTIONNAIRES) return openQuestionnaires()
  if (!link) return
  if (UNFINISHED.includes(link)) {
    return void navigateTo('account/developing', { title: name, isNeedTranslate: 0 })
  }
  if (link.includes('env-info')) return openFeature('environmentalQuality')
  if (link.includes('customerServiceChat')) return openCustomerService(link)
  if (link.includes('/feedbackH5')) return openFeedback()
  await openAddress(link)
}

const UNFINISHED = ['/pages/account/developing', '/pages/webView/eventH5?url=/pages/my-activity/index']

export async function openQuestionnaires(): Promise<void> {
  const { navigateTo, signInFirst } = navigationHere()
  if (!useAppStore().isLogin) return void signInFirst(openQuestionnaires)
  storage.write('SourceQuestionnaire', { source_type: '运营位', source_id: '', source_name: '列表' })
  await navigateTo('partner/questionnaire', { type: 'my' })
}

export async function openSpaceOrders(): Promise<void> {
  await navigationHere().navigateTo('partner/spaces', {
    url: `${environment.FLEXIBLE_H5_URL}/pages/order/list`,
  })
}

export async function openSurvey(): Promise<void> {
  await navigationHere().navigateTo('web/web-page', { url: environment.surveyH5 })
}

/** Opens the mall's mini program in WeChat. */
export async function openMall(mallId: string): Promise<void> {
  const answer = await showModal({
    title: t('pages.tabbar.general.chooseProject.toCrmMpModalTitle'),
    content: t('pages.tabbar.general.chooseProject.toCrmMpModalContent'),
  })
  if (answer !== 'confirm') return
  const { brandId, isLogin } = useAppStore()
  const isMembership = VELMORA_ON_MODEL_BRAND[stage].includes(brandId)
  await redirectToMpInApp(
    {
      id: isMembership ? WECHAT.membershipMiniProgram : WECHAT.mallMiniProgram,
      type: stage === 'prod' ? 0 : 2,
      path: `/pages/automatic/automaticIndex?groupId=${brandId}&mallid=${mallId}&isLogin=${isLogin}`,
      extraData: { brandId, lbsId: mallId, isLogin },
    },
    t('pages.tabbar.general.chooseProject.toCrmMpErrorLaunchFail'),
  )
}

async function openFeedback(): Promise<void> {
  const { navigateTo, isHere } = navigationHere()
  const request = feedbackConfigDetailAPI(useAppStore().lbsId)
  // The request itself shows its failure.
  const configuration = await whileLoading(request).catch(() => undefined)
  if (configuration === undefined || !isHere()) return
  if (configuration) await navigateTo('partner/feedback', { page: 'feedBacklistMy', query: '{}' })
  else showToast({ title: t('apis.request.error') })
}

async function openCustomerService(link: string): Promise<void> {
  const { kfid } = queryStringToObject(link)
  if (!kfid) return showToast({ title: t('pages.account.noCustomerService') })
  const { address, corpId } = CUSTOMER_SERVICE_CHAT
  await openCustomerServiceChat({ url: address + encodeURIComponent(kfid), corpId }).catch(showWeixinFailure)
}
