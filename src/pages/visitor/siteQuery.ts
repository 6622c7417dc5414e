import type { InvitationBusiness } from '@/apis/accessControl'
import { RoleFormat } from '@/environment/formats'
import { useAppStore } from '@/store/app'

const BUSINESSES: Partial<Record<RoleFormat, InvitationBusiness>> = {
  [RoleFormat.OFFICE]: 'MARKET_OFFICE',
  [RoleFormat.RESIDENCE]: 'RESIDENCE',
  [RoleFormat.APARTMENT]: 'APARTMENT',
}

/** The query fields for the current site in requests for invitations. */
export function siteQuery() {
  const { currentFormat, lbsDefault } = useAppStore()
  const businessType: InvitationBusiness | '' = (currentFormat && BUSINESSES[currentFormat]) ?? ''
  return { businessType, projectId: lbsDefault.projectId, lbsId: lbsDefault.id }
}
