import { askDevice } from './devicePanel'

export interface MiniProgramCard {
  provider: 'weixin'
  scene: 'WXSceneSession'
  /** 5 is a card that opens a mini program. */
  type: 5
  imageUrl: string
  title: string
  miniProgram: { id: string; path: string; type: number; webUrl: string }
}

/** Rejects with the platform's message if the card wasn't sent. */
export async function share(card: MiniProgramCard): Promise<void> {
  const answers = ['share:ok', 'share:fail cancel'] as const
  const answer = await askDevice('share', card, answers, `#${card.miniProgram.path}`)
  if (answer !== 'share:ok') throw new Error(answer ?? 'share:fail not installed')
}

export interface MiniProgramLaunch {
  id: string
  /** 0 is the released version, 2 the preview. */
  type: 0 | 2
  path: string
  extraData?: Record<string, unknown>
}

export interface ShareService {
  id: string
  launchMiniProgram(launch: MiniProgramLaunch): Promise<void>
}

export async function getShareServices(): Promise<ShareService[]> {
  const answer = await askDevice('share services', 'Which share services does the phone have?', [
    'weixin',
    'none',
    'fail',
  ])
  if (answer === 'fail') throw new Error('getServices:fail')
  return answer === 'weixin' ? [{ id: 'weixin', launchMiniProgram }] : []
}

async function launchMiniProgram(launch: MiniProgramLaunch): Promise<void> {
  const answer = await askDevice('mini program', launch, ['launched', 'failed'])
  if (answer !== 'launched') throw new Error('launchMiniProgram:fail')
}

/** Returns a code that the services can use once to identify the user at WeChat. Rejects if the user cancels. */
export async function getLoginCode(): Promise<string> {
  const answer = await askDevice('login code', 'WeChat asks the user: may this app know who you are?', [
    'allowed',
    'refused',
  ])
  if (answer !== 'allowed') throw new Error('login:fail')
  return 'guest'
}

export interface CustomerServiceChat {
  url: string
  /** The id of the company whose staff answers. */
  corpId: string
}

/** Rejects with the platform's message if the chat didn't open. */
export async function openCustomerServiceChat(chat: CustomerServiceChat): Promise<void> {
  const failure = 'openCustomerServiceChat:fail not installed'
  const answer = await askDevice('customer-service chat', chat, ['opened', failure])
  if (answer !== 'opened') throw new Error(failure)
}
