/** One page of a list that a service hands out piece by piece. */
export interface ResultPage<Item> {
  content: Item[]
  first: boolean
  last: boolean
  totalPages: number
  totalElements: number
}

/** The same page with other items. */
export const mapPage = <From, To>(page: ResultPage<From>, change: (item: From) => To): ResultPage<To> => ({
  ...page,
  content: page.content.map(change),
})

/** For lists that end where the number of their pages says so. */
export const endByCount = <Item>(answer: ResultPage<Item>, page: number): ResultPage<Item> => ({
  ...answer,
  last: page + 1 >= answer.totalPages,
})
