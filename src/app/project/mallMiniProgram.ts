import { stage } from '@/environment'
import { WECHAT } from '@/environment/settings'
import { t } from '@/lang'
import { useAppStore } from '@/store/app'
import { redirectToMpInApp } from '@/utils/miniProgram'
import { showModal } from '../modal'

export interface Mall {
  brandId: string
  lbsId: string
  /** The mall belongs to the membership brand, which has its own mini program. */
  isMembership: boolean
}

/** Malls have no pages in the app, so this offers to open their mini program in WeChat. */
export async function offerMall({ brandId, lbsId, isMembership }: Mall): Promise<void> {
  const answer = await showModal({
    title: t('pages.tabbar.general.chooseProject.toCrmMpModalTitle'),
    content: t('pages.tabbar.general.chooseProject.toCrmMpModalContent'),
  })
  if (answer !== 'confirm') return
  const { isLogin } = useAppStore()
  await redirectToMpInApp(
    {
      id: isMembership ? WECHAT.membershipMiniProgram : WECHAT.mallMiniProgram,
      type: stage === 'prod' ? 0 : 2,
      path: `/pages/automatic/automaticIndex?groupId=${brandId}&mallid=${lbsId}&isLogin=${isLogin}`,
      extraData: { brandId, lbsId, isLogin },
    },
    t('pages.tabbar.general.chooseProject.toCrmMpErrorLaunchFail'),
  )
}
