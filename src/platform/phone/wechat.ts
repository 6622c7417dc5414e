import type * as browser from '../wechat'
import { drawCardPicture } from './cardPicture'
import { PartnerApps } from './ownPlugins'

export const share: typeof browser.share = async (card) =>
  told('share', PartnerApps.share({ ...card, picture: await drawCardPicture(card.imageUrl) }))

export const getShareServices: typeof browser.getShareServices = async () => {
  const { weixin } = await told('getServices', PartnerApps.getInstalled())
  return weixin ? [{ id: 'weixin', launchMiniProgram }] : []
}

const launchMiniProgram: browser.ShareService['launchMiniProgram'] = ({ extraData, ...launch }) =>
  told(
    'launchMiniProgram',
    PartnerApps.launchMiniProgram({ ...launch, extraData: JSON.stringify(extraData) }),
  )

export const getLoginCode: typeof browser.getLoginCode = async () =>
  (await told('login', unlessSilent(PartnerApps.getLoginCode()))).code

export const openCustomerServiceChat: typeof browser.openCustomerServiceChat = (chat) =>
  told('openCustomerServiceChat', PartnerApps.openCustomerServiceChat(chat))

const told = <Answer>(call: string, answer: Promise<Answer>) =>
  answer.catch((failure: Error) => {
    throw new Error(`${call}:fail ${failure.message}`)
  })

/** Who comes back from WeChat is at most so far ahead of its answer. */
const MOMENT = 1500

/** A WeChat that doesn't even come to the front has nothing to say any more. */
const LONGEST = 20_000

/** WeChat doesn't answer when the user leaves it by the phone's app switcher: then he has given up. */
async function unlessSilent<Answer>(answer: Promise<Answer>): Promise<Answer> {
  const end = new AbortController()
  const silence = new Promise<never>((_, reject) => {
    const giveUp = () => reject(new Error('cancel'))
    let timer = setTimeout(giveUp, LONGEST)
    const follow = () => {
      clearTimeout(timer)
      if (!document.hidden) timer = setTimeout(giveUp, MOMENT)
    }
    document.addEventListener('visibilitychange', follow, { signal: end.signal })
  })
  return Promise.race([answer, silence]).finally(() => end.abort())
}
