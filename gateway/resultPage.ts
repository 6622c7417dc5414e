import type { Context } from 'hono'
import type { ResultPage } from '../src/apis/config/resultPage'

/** Returns the part of a list that the query asks for with `page`, starting at 0, and `size`. */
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
