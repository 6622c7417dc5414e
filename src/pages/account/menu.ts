import type { CardEntry, CmsPageSetting } from '@/apis/cms'
import { pageAddress } from '@/app/routing/navigation'
import type { PageName } from '@/app/routing/pages'
import type { TextKey } from '@/lang'

/** What the menu depends on. */
export interface Situation {
  /** On office sites, the content management provides most of the menu. */
  isOffice: boolean
  isRelease: boolean
  projectId: string
  /** The user is a member, and the project has a mall. */
  hasPoints: boolean
  hasAutoPoints: boolean
  parkingSpaces: number
}

/** Most rows open a page of the app. The others need more than an address. */
type Target =
  | { page: PageName; needLogin?: true; opens?: undefined }
  | { page?: undefined; opens: 'questionnaires' | 'spaceOrders' | 'privacyPolicy' | 'survey' }

export type MenuRow = Target & {
  title: TextKey | 'DEV TOOLS'
  icon: string
  startsGroup?: true
  hasNoArrow?: true
  /** Shown on the right. */
  text?: TextKey
}

export const QUESTIONNAIRES = '/pages/webView/questionnaire?type=my'

/** This project takes orders for its spaces on its own site. */
const SPACE_ORDER_PROJECT = 'TIRVAL'

type OfferedRow = MenuRow & {
  isOffered?: (situation: Situation) => boolean
  /** Set for the two parking rows: one is for users with parking spaces, the other for users without any. */
  hasSpaces?: boolean
}

const outsideOffices = ({ isOffice }: Situation) => !isOffice

const ROWS: readonly OfferedRow[] = [
  {
    title: 'pages.account.message',
    icon: 'message-management',
    page: 'message/message-list',
    needLogin: true,
    startsGroup: true,
    isOffered: outsideOffices,
  },
  {
    title: 'pages.account.title',
    icon: 'personal-info',
    page: 'account/personal-detail',
    startsGroup: true,
  },
  {
    title: 'pages.account.questionnaireMy',
    icon: 'feedbacks',
    opens: 'questionnaires',
    isOffered: outsideOffices,
  },
  {
    title: 'pages.account.selfServicePoints',
    icon: 'self-points',
    page: 'points/earn-points',
    needLogin: true,
    isOffered: ({ isOffice, hasAutoPoints }) => !isOffice && hasAutoPoints,
  },
  {
    title: 'pages.account.pointsDetail',
    icon: 'points-detail',
    page: 'points/points-history',
    needLogin: true,
    isOffered: ({ isOffice, hasPoints }) => !isOffice && hasPoints,
  },
  {
    title: 'pages.account.account',
    icon: 'authentication',
    page: 'identity/identity-list',
    needLogin: true,
  },
  {
    title: 'pages.account.visitorCredentials',
    icon: 'passport',
    page: 'visitor/visitor-credentials',
    needLogin: true,
    isOffered: outsideOffices,
  },
  {
    title: 'pages.account.agreeApp',
    icon: 'authorised-apps',
    page: 'robot/agreement-list',
    needLogin: true,
  },
  {
    title: 'pages.account.parkingSpace',
    icon: 'plate-binding',
    page: 'property-fee/bind-parking-space',
    needLogin: true,
    text: 'pages.account.bindParkingSpace',
    isOffered: outsideOffices,
    hasSpaces: false,
  },
  {
    title: 'pages.account.parkingSpace',
    icon: 'plate-binding',
    page: 'property-fee/parking-space',
    needLogin: true,
    text: 'pages.account.parkingSpaceNumber',
    isOffered: outsideOffices,
    hasSpaces: true,
  },
  {
    title: 'pages.account.spaceOrderZephraH5',
    icon: 'order-number',
    opens: 'spaceOrders',
    isOffered: ({ projectId }) => projectId === SPACE_ORDER_PROJECT,
  },
  { title: 'pages.account.privacy', icon: 'privacy-policy', opens: 'privacyPolicy' },
  { title: 'pages.account.feedback', icon: 'feedbacks', opens: 'survey' },
  {
    title: 'pages.account.setup',
    icon: 'setup',
    page: 'account/settings',
    startsGroup: true,
    hasNoArrow: true,
  },
  {
    title: 'DEV TOOLS',
    icon: 'logout',
    page: 'account/dev-tools',
    startsGroup: true,
    hasNoArrow: true,
    isOffered: ({ isRelease }) => !isRelease,
  },
]

export type PlacedRow = MenuRow & {
  /** The row's number in reports. Both parking rows count, so that the rows below always keep theirs. */
  index: number
}

/** Returns the rows to show, in groups. */
export function menuGroups(situation: Situation): PlacedRow[][] {
  const groups: PlacedRow[][] = []
  ROWS.filter(({ isOffered }) => isOffered?.(situation) ?? true).forEach((row, index) => {
    if (row.hasSpaces !== undefined && row.hasSpaces !== situation.parkingSpaces > 0) return
    if (row.startsGroup) groups.push([])
    groups.at(-1)?.push({ ...row, index })
  })
  return groups
}

export interface ContentCard {
  /** A grid of icons. */
  balls: readonly CardEntry[]
  /** A list of rows. */
  funcs: readonly CardEntry[]
}

/** Returns the project's own content for this page, without entries that the user can't open. */
export function contentCard(
  pages: readonly CmsPageSetting[],
  { hasPoints, hasAutoPoints }: Pick<Situation, 'hasPoints' | 'hasAutoPoints'>,
): ContentCard {
  const card = pages[0]?.cards?.find((entry) => entry.type === 'my')
  const isOffered: Partial<Record<string, boolean>> = {
    [pageAddress('points/points-history')]: hasPoints,
    [pageAddress('points/earn-points')]: hasAutoPoints,
    [pageAddress('partner/feedback')]: false,
  }
  const offered = (entries: readonly CardEntry[] = []) =>
    entries.filter(({ linkInfo }) => isOffered[linkInfo.link] ?? true)
  return { balls: offered(card?.data.balls), funcs: offered(card?.data.funcs) }
}
