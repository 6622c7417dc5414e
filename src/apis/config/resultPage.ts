/** One page of a list that a service returns page by page. */
export interface ResultPage<Item> {
  content: Item[]
  first: boolean
  last: boolean
  totalPages: number
  totalElements: number
}

/** Returns the page with changed items. */
export const mapPage = <From, To>(page: ResultPage<From>, change: (item: From) => To): ResultPage<To> => ({
  ...page,
  content: page.content.map(change),
})

/** For services whose `last` is wrong: compares with the number of pages instead. */
export const endByCount = <Item>(answer: ResultPage<Item>, page: number): ResultPage<Item> => ({
  ...answer,
  last: page + 1 >= answer.totalPages,
})
