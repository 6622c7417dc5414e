import type { Context } from 'hono'
import type { ResultPage } from '../src/apis/config/resultPage'

/** The part of a list that `page` (from 0) and `size` of the query ask for. */
export function resultPage<Item>(context: Context, items: Item[], usualSize = 10): ResultPage<Item> {
  const page = Number(context.req.query('page') ?? 0)
  const size = Number(context.req.query('size') ?? usualSize)
  const totalPages = Math.ceil(items.length / size)
  return {
    content: items.slice(page * size, (page + 1) * size),
    first: page === 0,
    last: page + 1 >= totalPages,
    totalPages,
    totalElements: items.length,
  }
}
