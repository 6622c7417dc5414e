import {
  getSpaceList,
  getSpaceUnReservableNodes,
  type FlexibleSpace,
  type SpaceType,
} from '@/apis/flexibleSpace'

/** Guests, as the filter offers them. */
export const CAPACITIES = ['8-12', '12-20', '20-40'] as const

/** Empty: any. */
export interface Filter {
  /** "YYYY-MM-DD" */
  date: string
  type: SpaceType | ''
  capacity: (typeof CAPACITIES)[number] | ''
}

export interface ListedSpace {
  space: FlexibleSpace
  taken: readonly number[]
}

/** The open spaces that fit, with what is taken on the day. Desks come first. */
export async function findSpaces(
  projectId: string,
  { date, type, capacity }: Filter,
): Promise<ListedSpace[]> {
  const [standardCapacity, maxCapacity] = capacity.split('-').map(Number)
  const all = await getSpaceList({
    projectId,
    ...(type && { type }),
    ...(capacity && { standardCapacity, maxCapacity }),
  })
  const open = all.filter(({ isOpen, flexibleSpaceId }) => isOpen && flexibleSpaceId)
  if (open.length === 0) return []

  const taken = await getSpaceUnReservableNodes(
    date,
    open.map(({ flexibleSpaceId }) => flexibleSpaceId),
  )
  const isDesk = ({ type: kind }: FlexibleSpace) => kind === 'HOT_DESK'
  return [...open.filter(isDesk), ...open.filter((space) => !isDesk(space))].map((space) => ({
    space,
    taken: taken.find(({ flexibleSpaceId }) => flexibleSpaceId === space.flexibleSpaceId)?.nodes ?? [],
  }))
}
