import type { CustomerIdentity } from '@/store/records'
import type { Sent } from './sent'

export type SentIdentity = Sent<CustomerIdentity, 'id' | 'status' | 'auditType'>

/**
 * Adds missing fields to an identity. Several services return identities, and each leaves out what its kind doesn't
 * have.
 */
export const completeIdentity = <Identity extends SentIdentity>(identity: Identity) => ({
  lbsId: '',
  projectId: '',
  projectName: '',
  buildingNumber: '',
  buildingName: '',
  companyNumber: '',
  companyName: '',
  roomNumber: '',
  floorId: '',
  userName: '',
  mobile: '',
  gender: 0 as const,
  email: '',
  position: '',
  authorizer: 0,
  ...identity,
})
