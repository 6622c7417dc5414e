import { companyName } from '@/app/companyName'
import { floorNumber } from '@/app/floorLabel'
import type { TenantDetail } from '@/store/records'

export interface FoundCompany {
  company: TenantDetail
  /** Its place in the whole list, from 1. */
  rank: number
}

/** The companies whose name has the text in it, or that are on the floor of this name: some know no more of them. */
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
