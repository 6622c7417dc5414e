import { floorNumber } from '@/app/floorLabel'
import type { TenantDetail } from '@/store/records'
import { companyName } from './places'

export interface FoundCompany {
  company: TenantDetail
  /** Its place in the whole list, from 1. */
  rank: number
}

/** The companies whose name has the text in it. Visitors may know only the floor that they go to. */
export function findCompanies(
  companies: readonly TenantDetail[],
  text: string,
  isVisitor = false,
): FoundCompany[] {
  const key = text.trim()
  if (!key) return []
  const floor = floorNumber(key)
  return companies
    .map((company, index) => ({ company, rank: index + 1 }))
    .filter(
      ({ company: { tenant, floors } }) =>
        companyName(tenant).includes(key) ||
        (isVisitor && floors.some(({ name }) => floorNumber(name) === floor)),
    )
}
