import { getAuthList } from '@/apis/profile'
import { isVerified } from '@/app/identities'
import { MBTR_PROJECT_ID } from '@/environment/projects'
import { useAppStore } from '@/store/app'
import { fieldsOfUser } from '@/store/ofUser'

/** Keeps the identity in whose name the user books: his office in the flagship project, if he has one. */
export async function keepFlagshipOffice(): Promise<void> {
  const office = (await getAuthList()).findLast(
    (identity) =>
      isVerified(identity) && identity.projectId === MBTR_PROJECT_ID && identity.auditType === 'OFFICE',
  )
  useAppStore().mbxAuthenticationInfo = office ?? fieldsOfUser().mbxAuthenticationInfo
}
