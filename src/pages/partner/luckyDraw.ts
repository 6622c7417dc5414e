import { stage } from '@/environment'
import { VELMORA_ON_MODEL } from '@/environment/projects'
import { WECHAT } from '@/environment/settings'
import { t } from '@/lang'
import { useAppStore } from '@/store/app'
import { redirectToMpInApp } from '@/utils/miniProgram'

/** Opens the draw in WeChat: a mini program with this address. Returns true if WeChat has opened. */
export function openLuckyDraw(activityUrl: string): Promise<boolean> {
  const isMembership = VELMORA_ON_MODEL[stage].includes(useAppStore().lbsId)
  return redirectToMpInApp(
    {
      id: isMembership ? WECHAT.membershipMiniProgram : WECHAT.mallMiniProgram,
      type: stage === 'prod' ? 0 : 2,
      path: activityUrl,
      extraData: fieldsOf(activityUrl),
    },
    t('pages.tabbar.general.chooseProject.toCrmMpErrorLaunchFail'),
  )
}

export function fieldsOf(address: string): Record<string, string> {
  const [path = ''] = address.split('?')
  return Object.fromEntries(new URLSearchParams(address.slice(path.length)))
}
