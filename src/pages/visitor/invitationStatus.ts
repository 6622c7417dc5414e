import type { InvitationDetail, InvitationStatus } from '@/apis/accessControl'
import { getLang } from '@/lang'
import { getTodayDate } from '@/utils/dates'

/** Numbers, and the texts of invitations that a company reviews. Only visitors see the 4. */
type Status = InvitationStatus | 4
type TextName = 'doing' | 'done' | 'enable' | 'cancel' | 'statusPendingReview' | 'statusEffective'

/** Whether the visit is planned, has taken place, or won't. */
export type Tone = 'open' | 'done' | 'over'

const STATES: Record<Status, [text: TextName, tone: Tone]> = {
  0: ['doing', 'open'],
  1: ['done', 'done'],
  2: ['enable', 'over'],
  3: ['cancel', 'over'],
  4: ['cancel', 'over'],
  PENDING_REVIEW: ['statusPendingReview', 'open'],
  EFFECTIVE: ['statusEffective', 'open'],
  UN_EFFECTIVE: ['enable', 'over'],
  CANCELLED: ['cancel', 'over'],
}

export function statusOf(status: Status, isForVisitor = false): { text: string; tone: Tone } {
  const [name, tone] = STATES[status] ?? STATES[0]
  const texts = isForVisitor
    ? getLang('pages.access.visitorCredentials')
    : getLang('pages.access.myAccessList.myAccessList')
  // For visitors, a finished visit looks like all past ones.
  return { text: texts[name], tone: isForVisitor && tone === 'done' ? 'over' : tone }
}

export const isCancelled = (status: Status) => STATES[status]?.[0] === 'cancel'

/**
 * Returns what the host can do with an invitation, besides repeating it. An invitation for a past day counts as
 * cancelled.
 */
export function offersFor({
  inviteStatus,
  visitStartDate,
}: Pick<InvitationDetail, 'inviteStatus' | 'visitStartDate'>) {
  const canCancel = statusOf(inviteStatus).tone === 'open' && visitStartDate.slice(0, 10) >= getTodayDate()
  // Until the company has approved, there is no pass to share.
  return { canCancel, canShare: canCancel && inviteStatus !== 'PENDING_REVIEW' }
}
