import { getSpaceList, type FlexibleSpace, type SpaceType } from '@/apis/flexibleSpace'

/** The numbers of guests in the filter. */
export const CAPACITIES = ['8-12', '12-20', '20-40'] as const

/** Empty fields match everything. */
export interface Filter {
  /** "YYYY-MM-DD" */
  date: string
  type: SpaceType | ''
  capacity: (typeof CAPACITIES)[number] | ''
}

/** Returns the open spaces that match. Desks come first. */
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
