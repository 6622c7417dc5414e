import { isPlainRecord } from '@/utils/records'

/** The number that a service answers with. A bare 0 counts as an empty body and comes inside the transport's reply. */
export function numberIn(reply: unknown): number | undefined {
  const body = isPlainRecord(reply) ? reply.data : reply
  return typeof body === 'number' ? body : undefined
}
