import { hasConsent } from '../consent'
import type * as browser from '../wechat'
import { drawCardPicture } from './cardPicture'
import { PartnerApps } from './ownPlugins'

let latestCard: browser.MiniProgramCard

export const share: typeof browser.share = (card) => {
  latestCard = card
  return ask('share', async () => {
    const picture = await drawCardPicture(card.imageUrl)
    // On a slow network the user may have tapped again meanwhile, or on another card.
    if (card !== latestCard) throw new Error('cancel')
    await openOnce(() => PartnerApps.share({ ...card, picture }))
  })
}

export const getShareServices: typeof browser.getShareServices = async () => {
  const { weixin } = await PartnerApps.getInstalled()
  return weixin ? [{ id: 'weixin', launchMiniProgram }] : []
}

const launchMiniProgram: browser.ShareService['launchMiniProgram'] = ({ extraData, ...launch }) =>
  ask('launchMiniProgram', () =>
    openOnce(() => PartnerApps.launchMiniProgram({ ...launch, extraData: JSON.stringify(extraData) })),
  )

export const getLoginCode: typeof browser.getLoginCode = async () =>
  (await ask('login', () => unlessSilent(PartnerApps.getLoginCode()))).code

export const openCustomerServiceChat: typeof browser.openCustomerServiceChat = (chat) =>
  ask('openCustomerServiceChat', () => openOnce(() => PartnerApps.openCustomerServiceChat(chat)))

/** So many milliseconds WeChat takes at most to come to the front. Some tap again before. */
const ARRIVAL = 1000
let lastOpening = -ARRIVAL

async function openOnce(open: () => Promise<void>): Promise<void> {
  const now = performance.now()
  if (now - lastOpening < ARRIVAL) throw new Error('cancel')
  lastOpening = now
  await open()
}

/** Whom nobody has asked yet for his consent is asked when WeChat is there to be opened. */
async function ask<Answer>(name: string, call: () => Promise<Answer>): Promise<Answer> {
  try {
    const { weixin } = await PartnerApps.getInstalled()
    if (weixin && !(await hasConsent())) throw new Error('cancel')
    return await call()
  } catch (failure) {
    throw new Error(`${name}:fail ${(failure as Error).message}`)
  }
}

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
