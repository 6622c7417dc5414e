import type { ApplicationDetail, ApplicationOrder, FormStatus } from '@/apis/customizedProcess'
import type { TextKey } from '@/lang'
import recalled from '@/static/img/application/apply-status-backout.svg?url'
import rejected from '@/static/img/application/apply-status-reject.svg?url'
import approved from '@/static/img/application/apply-status-success.svg?url'
import { UNKNOWN } from '@/utils/unknown'

interface StatusLook {
  icon?: string
  /** For the list. */
  label: TextKey
  /** For the page of the application. */
  title: TextKey
  /** The label of the remark. */
  remark?: TextKey
  picture?: string
}

const LOOKS: Record<FormStatus, StatusLook> = {
  WAIT: {
    icon: 'time',
    label: 'pages.packageApply.applyList.process',
    title: 'pages.packageApply.applyDetail.approveWait',
  },
  APPROVING: {
    icon: 'time',
    label: 'pages.packageApply.applyList.process',
    title: 'pages.packageApply.applyDetail.approveApproving',
  },
  PASS: {
    icon: 'disposed',
    label: 'pages.packageApply.applyList.formDone',
    title: 'pages.packageApply.applyDetail.approvePass',
    remark: 'pages.packageApply.applyDetail.statusPass',
    picture: approved,
  },
  REJECT: {
    icon: 'disposed',
    label: 'pages.packageApply.applyList.formDone',
    title: 'pages.packageApply.applyDetail.approveReject',
    remark: 'pages.packageApply.applyDetail.statusReject',
    picture: rejected,
  },
  RETURN: {
    icon: 'disposed',
    label: 'pages.packageApply.applyList.formDone',
    title: 'pages.packageApply.applyDetail.approveReturn',
    remark: 'pages.packageApply.applyDetail.statusReturn',
    picture: recalled,
  },
  REVOKE: {
    icon: 'withdraw',
    label: 'pages.packageApply.applyList.revoke',
    title: 'pages.packageApply.applyDetail.approveRevoke',
    remark: 'pages.packageApply.applyDetail.statusRevoke',
    picture: recalled,
  },
}

/** For a status that this version of the app doesn't know. */
const OTHER: StatusLook = { label: 'constants.other', title: 'constants.other' }

export const lookOf = (status: FormStatus): StatusLook => (LOOKS as Partial<typeof LOOKS>)[status] ?? OTHER

export const isDecided = (status: FormStatus) => status !== 'WAIT' && status !== 'APPROVING'

/** Returns the last remark: of an approval or a rejection, or the reason for sending back or withdrawing. */
export function remarkOf(application: ApplicationDetail): string {
  const { status, approvalRecords, revokePerson, returnReason } = application
  if (status === 'REVOKE') return revokePerson ?? ''
  if (status === 'RETURN') return returnReason ?? ''
  return isDecided(status) ? (approvalRecords.at(-1)?.approvalDes ?? '') : ''
}

export function timeOfStatus({ status, approvalRecords, updateTime }: ApplicationDetail): string {
  const wasDecided = status === 'PASS' || status === 'REJECT' || status === 'APPROVING'
  return (wasDecided && approvalRecords.at(-1)?.approveTime) || updateTime || UNKNOWN
}

export type ApplicationAction = 'recall' | 'pay' | 'invoice'

/** Returns what the applicant can do now. If there is an order to pay, the application can't be withdrawn. */
export function actionOf(application: ApplicationDetail): ApplicationAction | undefined {
  const { status, isRevoke, genOrder, orderInfo } = application
  const { orderStatus, paymentOnline }: Partial<ApplicationOrder> = orderInfo ?? {}
  if (orderStatus === 'PAID') return paymentOnline ? 'invoice' : undefined
  if (orderStatus === 'WAIT' && status !== 'APPROVING') {
    return genOrder && (status === 'PASS' || status === 'WAIT') ? 'pay' : undefined
  }
  return isRevoke ? 'recall' : undefined
}
