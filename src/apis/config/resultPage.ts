/** One page of a list that a service hands out piece by piece. */
export interface ResultPage<Item> {
  content: Item[]
  first: boolean
  last: boolean
  totalPages: number
  totalElements: number
}
