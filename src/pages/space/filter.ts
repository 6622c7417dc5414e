import { getSpaceList, type FlexibleSpace, type SpaceType } from '@/apis/flexibleSpace'

/** Guests, as the filter offers them. */
export const CAPACITIES = ['8-12', '12-20', '20-40'] as const

/** Empty: any. */
export interface Filter {
  /** "YYYY-MM-DD" */
  date: string
  type: SpaceType | ''
  capacity: (typeof CAPACITIES)[number] | ''
}

/** The open spaces that fit. Desks come first. */
export async function findSpaces(
  projectId: string,
  { type, capacity }: Omit<Filter, 'date'>,
): Promise<FlexibleSpace[]> {
  const [standardCapacity, maxCapacity] = capacity.split('-').map(Number)
  const all = await getSpaceList({
    projectId,
    ...(type && { type }),
    ...(capacity && { standardCapacity, maxCapacity }),
  })
  const open = all.filter(({ isOpen, flexibleSpaceId }) => isOpen && flexibleSpaceId)
  const isDesk = ({ type: kind }: FlexibleSpace) => kind === 'HOT_DESK'
  return [...open.filter(isDesk), ...open.filter((space) => !isDesk(space))]
}
