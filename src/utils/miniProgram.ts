import { t } from '@/lang'
import { isCancelled } from '@/platform/cancelled'
import { showToast } from '@/platform/messages'
import { getShareServices, type MiniProgramLaunch } from '@/platform/wechat'

/** Opens a mini program in WeChat. If it doesn't open, tells the user why and resolves to false. */
export async function redirectToMpInApp(options: MiniProgramLaunch, failText: string): Promise<boolean> {
  const services = await getShareServices().catch(() => undefined)
  const weixin = services?.find(({ id }) => id === 'weixin')
  if (!services) {
    showToast({ title: t('pages.tabbar.general.chooseProject.toCrmMpErrorGetShareServiceFail') })
  } else if (!weixin) {
    showToast({ title: t('pages.tabbar.general.chooseProject.toCrmMpErrorNoWeixinShareService') })
  } else {
    return weixin.launchMiniProgram(options).then(
      () => true,
      (failure) => {
        if (!isCancelled(failure)) showToast({ title: failText })
        return false
      },
    )
  }
  return false
}
