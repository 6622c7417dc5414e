import type { LockerInUse } from '@/apis/lockers'
import type { LOCKER_POPUP_STATUS } from '@/constants/locker'
import { getCurrentLang, getLang } from '@/lang'

export interface PopupContent {
  picture: string
  title?: string
  text?: string
  /** The texts before and after the hotline's number. */
  call?: [before: string, after?: string]
}

/** Returns the texts of a popup about the user's own locker. */
export function popupContent(
  status: Exclude<LOCKER_POPUP_STATUS, 'NOT_APPLY'>,
  { locker = '', space = '' }: Partial<LockerInUse> = {},
): PopupContent {
  const texts = getLang('pages.packageProfile.locker.locker')
  // In English, the title is the question, so the text has no question mark.
  const [door, mark] = getCurrentLang() === 'zh' ? [`${space} ${texts.locker}`, '?'] : [space, '']
  switch (status) {
    case 'APPLY_SUCCESS':
      return {
        picture: 'locker-success',
        title: texts.APPLY_SUCCESS,
        text: `${texts.requestLockerIdTitle}${locker}-${space}`,
      }
    case 'APPLY_FAIL':
      return { picture: 'locker-fail', title: texts.APPLY_FAIL, call: [texts.pleaseContact] }
    case 'APPLIED':
      return { picture: 'no-locker', title: texts.whetherOpenImmediately, text: door + mark }
    case 'OPEN_SUCCESS':
      return { picture: 'locker-success', title: door, text: texts.OPEN_SUCCESS }
    case 'OPEN_FAIL':
    case 'RETURN_FAIL':
      return { picture: 'locker-fail', title: door, text: texts[status], call: [texts.pleaseContact] }
    case 'EXCEED_TIME_LIMIT':
      return {
        picture: 'locker-expired',
        title: texts.EXCEED_TIME_LIMIT,
        text: texts.exceedTimeLimitTip,
      }
    case 'TIP':
      return { picture: 'no-locker', text: texts.alreadyPre + locker + texts.alreadyTip }
    case 'RETURN':
      return { picture: 'no-locker', text: texts.returnTip }
    case 'ABNORMAL':
      return {
        picture: 'locker-fail',
        title: texts.ABNORMAL,
        call: [texts.abnormalPre, texts.abnormalTip],
      }
  }
}
