import { getAuthList } from '@/apis/profile'
import { isVerified } from '@/app/user/identities'
import { MBTR_PROJECT_ID } from '@/environment/projects'
import { useAppStore } from '@/store/app'
import { fieldsOfUser } from '@/store/ofUser'

/** Stores the identity with which the user books: their office identity in the flagship project, if they have one. */
export async function keepFlagshipOffice(): Promise<void> {
  const office = (await getAuthList()).findLast(
    (identity) =>
      isVerified(identity) && identity.projectId === MBTR_PROJECT_ID && identity.auditType === 'OFFICE',
  )
  useAppStore().mbxAuthenticationInfo = office ?? fieldsOfUser().mbxAuthenticationInfo
}
