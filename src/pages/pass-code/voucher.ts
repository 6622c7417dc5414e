import { RoleFormat } from '@/environment/formats'
import { RUVO_MODEL_LBS } from '@/environment/projects'
import { t } from '@/lang'
import type { TenantDetail } from '@/store/records'

type Tenant = TenantDetail['tenant']

/**
 * Returns the company's short name. If there is none, returns the brand name; in a long one, asterisks replace the
 * middle.
 */
export function certifiedTenant({ simpleName, brandName }: Pick<Tenant, 'simpleName' | 'brandName'>): string {
  if (simpleName || !brandName) return simpleName
  return brandName.length < 6 ? brandName : `${brandName.slice(0, 4)}**${brandName.slice(-2)}`
}

interface PassTerms {
  lbsId: string
  format: RoleFormat | undefined
  /** The lifts of the site take the user to one floor at a time. */
  isByFloor: boolean
  hasWashroom: boolean
}

/** Describes what the pass opens. */
export function rangeOfPassage({ lbsId, format, isByFloor, hasWashroom }: PassTerms): string {
  const gate = t('pages.tabbar.qrcode.index.gateMachine')
  const lift = t('pages.tabbar.qrcode.index.elevator')
  if (Object.values(RUVO_MODEL_LBS).some(({ office }) => office === lbsId)) {
    return [gate, lift, 'Zephra Space'].join('，')
  }
  const isOffice = format === RoleFormat.OFFICE
  if (!isOffice && format !== RoleFormat.APARTMENT && format !== RoleFormat.RESIDENCE) return ''
  if (!isOffice && !isByFloor) return t('pages.tabbar.qrcode.index.entranceGuard')
  const places = isByFloor ? [gate, lift] : [gate]
  if (isOffice && hasWashroom) places.push(t('pages.tabbar.qrcode.index.administrativeToilet'))
  return places.join('，')
}
