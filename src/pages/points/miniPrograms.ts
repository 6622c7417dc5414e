import { showModal } from '@/app/modal'
import { useAction } from '@/app/page/useAction'
import { loadMall } from '@/app/project/mall'
import { whileLoading } from '@/app/whileLoading'
import { stage } from '@/environment'
import { VELMORA_ON_MODEL_BRAND } from '@/environment/projects'
import { WECHAT } from '@/environment/settings'
import { t } from '@/lang'
import { useAppStore } from '@/store/app'
import { redirectToMpInApp } from '@/utils/miniProgram'
import { pointsTheme } from './colours'

/*
 * Points from WeChat payments are authorised and claimed in the app's own mini program. Points are spent in the mini
 * program of the mall's brand. Both know which member and site the user comes from.
 */

const type = stage === 'prod' ? 0 : 2

/** Asks whether to continue in WeChat. The action ends when WeChat starts to open, so that the user can try again. */
export function usePointsAuthorisation() {
  return useAction(async () => void openOwnProgram(), {
    confirm: () => ({
      title: t('pages.autoPoints.toVelmoraMp.title'),
      content: t('pages.autoPoints.toVelmoraMp.content'),
      theme: pointsTheme(),
    }),
  })
}

async function openOwnProgram(): Promise<void> {
  const { brandId, lbsId, isLogin } = useAppStore()
  const place = `brandId=${brandId}&lbsId=${lbsId}&isLogin=${isLogin}`
  await redirectToMpInApp(
    {
      id: WECHAT.originalId,
      type,
      path: `/pages/points/self-service-points?${place}&toWxPoints=true&navigate_time=${Date.now()}`,
      extraData: { brandId, lbsId, isLogin, navigate_time: Date.now() },
    },
    t('pages.autoPoints.toVelmoraMp.error'),
  )
}

/** Offers to spend points in the mall's mini program. */
export async function openPointsMall(): Promise<void> {
  const { brandId, isLogin } = useAppStore()
  const isMembership = VELMORA_ON_MODEL_BRAND[stage].includes(brandId)
  const texts = 'pages.tabbar.general.chooseProject'
  const answer = await showModal({
    title: t(`${texts}.toCrmMpModalTitle`),
    content: t(`${texts}.toCrmMpModalContent${isMembership ? 'VON' : 'CRM'}`),
    theme: pointsTheme(),
  })
  if (answer !== 'confirm') return
  const lbsId = (await whileLoading(loadMall()))?.id ?? ''
  await redirectToMpInApp(
    {
      id: isMembership ? WECHAT.membershipMiniProgram : WECHAT.mallMiniProgram,
      type,
      path: `/pages/pointsMall/pointsMall?groupId=${brandId}&mallid=${lbsId}&isLogin=${isLogin}`,
      extraData: { brandId, lbsId, isLogin, navigate_time: Date.now() },
    },
    t(`${texts}.toCrmMpErrorLaunchFail${isMembership ? 'VON' : 'CRM'}`),
  )
}
