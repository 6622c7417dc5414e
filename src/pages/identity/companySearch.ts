import { floorNumber } from '@/app/gate/floorLabel'
import { companyName } from '@/app/user/companyName'
import type { TenantDetail } from '@/store/records'

export interface FoundCompany {
  company: TenantDetail
  /** The position in the whole list, starting at 1. */
  rank: number
}

/**
 * Returns the companies whose name contains the text, or which are on the floor with this name: some users only know the
 * floor.
 */
export function findCompanies(companies: readonly TenantDetail[], text: string): FoundCompany[] {
  const key = text.trim()
  if (!key) return []
  const floor = floorNumber(key)
  return companies
    .map((company, index) => ({ company, rank: index + 1 }))
    .filter(
      ({ company: { tenant, floors } }) =>
        companyName(tenant).includes(key) || floors.some(({ name }) => floorNumber(name) === floor),
    )
}
