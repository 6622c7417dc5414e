import { hasConsent } from '../consent'
import type * as browser from '../wechat'
import { drawCardPicture } from './cardPicture'
import { PartnerApps } from './ownPlugins'

let latestCard: browser.MiniProgramCard

export const share: typeof browser.share = (card) => {
  latestCard = card
  return ask('share', async () => {
    const picture = await drawCardPicture(card.imageUrl)
    // While the picture was loading, the user may have tapped this card again, or another one.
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

/** In milliseconds: how long WeChat takes to open. Taps before that are ignored. */
const OPENING_TIME = 1000
let lastOpening = -OPENING_TIME

async function openOnce(open: () => Promise<void>): Promise<void> {
  const now = performance.now()
  if (now - lastOpening < OPENING_TIME) throw new Error('cancel')
  lastOpening = now
  await open()
}

/** Asks for the user's consent first, if they haven't given it and WeChat is installed. */
async function ask<Answer>(name: string, call: () => Promise<Answer>): Promise<Answer> {
  try {
    const { weixin } = await PartnerApps.getInstalled()
    if (weixin && !(await hasConsent())) throw new Error('cancel')
    return await call()
  } catch (failure) {
    throw new Error(`${name}:fail ${(failure as Error).message}`)
  }
}

/** In milliseconds: WeChat's answer may arrive this long after the user has returned to the app. */
const ANSWER_DELAY = 1500

/** In milliseconds: if WeChat hasn't opened after this time, it won't answer any more. */
const LONGEST_OPENING = 20_000

/** Rejects if WeChat doesn't answer, because the user has left it with the phone's app switcher. */
async function unlessSilent<Answer>(answer: Promise<Answer>): Promise<Answer> {
  const end = new AbortController()
  const silence = new Promise<never>((_, reject) => {
    const giveUp = () => reject(new Error('cancel'))
    let timer = setTimeout(giveUp, LONGEST_OPENING)
    const follow = () => {
      clearTimeout(timer)
      if (!document.hidden) timer = setTimeout(giveUp, ANSWER_DELAY)
    }
    document.addEventListener('visibilitychange', follow, { signal: end.signal })
  })
  return Promise.race([answer, silence]).finally(() => end.abort())
}
