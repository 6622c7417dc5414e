import { failureText } from '@/apis/config/failures'
import { feedbackConfigDetailAPI } from '@/apis/feedback'
import { getAuthList } from '@/apis/profile'
import { showModal } from '@/app/modal'
import * as navigation from '@/app/navigation'
import { environment, stage } from '@/environment'
import { VELMORA_ON_MODEL_BRAND } from '@/environment/projects'
import { CUSTOMER_SERVICE_CHAT, SURVEY_ADDRESS, WECHAT } from '@/environment/settings'
import { t } from '@/lang'
import { hideLoading, showLoading, showToast } from '@/platform/messages'
import { navigateTo } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { openCustomerServiceChat } from '@/platform/wechat'
import { useAppStore } from '@/store/app'
import { redirectToMpInApp } from '@/utils/miniProgram'
import { queryStringToObject } from '@/utils/query'
import { QUESTIONNAIRES } from './menu'

/*
 * Where the account tab leads. Some places ask for something first: a signed-in user, an identity at the current
 * site, or that the site offers what they show.
 */

export async function openPage(address: string, needLogin = false): Promise<void> {
  const { isLogin } = useAppStore()
  if (needLogin && !isLogin) await navigation.navigateTo('login')
  else if (isLogin && address.includes('/feedbackH5')) await openFeedback()
  else await navigateTo(address)
}

/** Where an entry of the content management leads, which always needs a signed-in user. */
export async function openContent(link: string, name: string): Promise<void> {
  if (link === QUESTIONNAIRES) return openQuestionnaires()
  if (!useAppStore().isLogin) return navigation.navigateTo('login')
  if (!link) return
  if (UNFINISHED.includes(link)) {
    return openPage(`/pages/account/developing?title=${name}&isNeedTranslate=0`)
  }
  if (link.includes('env-info') && !(await checkIdentity())) return
  if (link.includes('customerServiceChat')) return openCustomerService(link)
  return openPage(link)
}

const UNFINISHED = ['/pages/account/developing', '/pages/webView/eventH5?url=/pages/my-activity/index']

export async function openQuestionnaires(): Promise<void> {
  if (!useAppStore().isLogin) {
    // From there the questionnaires open by themselves, and the way back ends here.
    await navigateTo('/pages/login/login?from=questionnaire')
    return
  }
  storage.write('SourceQuestionnaire', { source_type: '运营位', source_id: '', source_name: '列表' })
  await navigateTo(QUESTIONNAIRES)
}

export async function openSpaceOrders(): Promise<void> {
  await navigateTo(`/pages/webView/zephraSpaceH5?url=${environment.FLEXIBLE_H5_URL}/pages/order/list`)
}

export async function openSurvey(): Promise<void> {
  await navigateTo(
    `/pages/common/webview/webview?url=${encodeURIComponent(new URL(SURVEY_ADDRESS, location.origin).href)}`,
  )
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
  const reply = await whileLoading(feedbackConfigDetailAPI(useAppStore().lbsId))
  if (!reply) return
  if (reply.data) await navigateTo('/pages/webView/feedbackH5?page=feedBacklistMy&query=%7B%7D')
  else showToast({ title: t('apis.request.error') })
}

/** Whether the user has a verified identity at the current site. Who has none is told how to get one. */
async function checkIdentity(): Promise<boolean> {
  const reply = await whileLoading(getAuthList())
  if (!reply) return false
  const { id, projectId, format } = useAppStore().lbsDefault
  const isVerified = reply.data.some(
    (identity) =>
      identity.status === 2 &&
      identity.auditType === format &&
      identity.projectId === projectId &&
      identity.lbsId === id,
  )
  if (!isVerified) void offerVerification(reply.data.length > 0)
  return isVerified
}

async function offerVerification(hasOtherIdentities: boolean): Promise<void> {
  if (!hasOtherIdentities) return showToast({ title: t('pages.tabbar.home.noAuth') })
  const answer = await showModal({
    content: t('pages.tabbar.home.noLbsAuthPass'),
    confirmText: t('pages.tabbar.home.toAuth'),
    confirmColor: '#064C8A',
  })
  if (answer === 'confirm') await navigation.navigateTo('addIdentityEntry')
}

/** A question that the user waits for. Its failure, which the pipeline shows, answers nothing. */
async function whileLoading<Reply>(question: Promise<Reply>): Promise<Reply | undefined> {
  showLoading(t('apis.request.loading'))
  try {
    return await question
  } catch {
    return undefined
  } finally {
    hideLoading()
  }
}

async function openCustomerService(link: string): Promise<void> {
  const { kfid } = queryStringToObject(link)
  if (!kfid) return showToast({ title: '缺少客服id，请联系管理员' })
  const { address, corpId } = CUSTOMER_SERVICE_CHAT
  try {
    await openCustomerServiceChat({ url: address + encodeURIComponent(kfid), corpId })
  } catch (failure) {
    showToast({ title: failureText(failure) })
  }
}
