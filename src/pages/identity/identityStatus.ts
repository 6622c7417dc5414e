import { STATUS_LOOKS, type StatusLook } from '@/components/status-tag/statusLook'
import type { TextKey } from '@/lang'
import type { CustomerIdentity } from '@/store/records'
import { isAtWork } from './identityTypes'

type Status = [
  name: 'statusOverTime' | `statusUnOffice${1 | 2 | 3}` | `statusOffice${3 | 4}`,
  look: StatusLook,
]

const WAITING: Status = ['statusUnOffice1', STATUS_LOOKS.waiting]
const AT_WORK: Record<number, Status> = {
  1: WAITING,
  2: ['statusUnOffice2', STATUS_LOOKS.verifiedInOffice],
  3: ['statusOffice3', STATUS_LOOKS.left],
  4: ['statusOffice4', STATUS_LOOKS.rejected],
}
const AT_HOME: Record<number, Status> = {
  1: WAITING,
  2: ['statusUnOffice2', STATUS_LOOKS.verified],
  3: ['statusUnOffice3', STATUS_LOOKS.disabled],
  4: ['statusOffice4', STATUS_LOOKS.rejected],
}

/** Returns undefined for a status that the app doesn't know. */
export function statusOf({
  status,
  isExpired,
  auditType,
}: Pick<CustomerIdentity, 'status' | 'isExpired' | 'auditType'>):
  { text: TextKey; look: StatusLook } | undefined {
  const known: Status | undefined = isExpired
    ? ['statusOverTime', STATUS_LOOKS.expired]
    : (isAtWork(auditType) ? AT_WORK : AT_HOME)[status]
  if (!known) return undefined
  const [name, look] = known
  const isVerifiedInMall = look === STATUS_LOOKS.verifiedInOffice && auditType === 'RETAIL'
  return {
    text: `pages.packageProfile.userAuth.myAuth.${name}`,
    look: isVerifiedInMall ? STATUS_LOOKS.verifiedInMall : look,
  }
}
