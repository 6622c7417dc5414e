import { expect, test, vi } from 'vitest'
import { http } from './http'
import { webFetch } from './webFetch'

vi.mock('./webFetch')

test('query fields: lists are joined, records become JSON, and absent fields are left out', async () => {
  vi.mocked(webFetch).mockImplementation(async () => new Response('{}'))
  const data = { roomId: ['b-1', 'b-2'], page: 0, place: { id: 1 }, name: undefined }
  await http({ url: '/orders?size=50', data })
  expect(decodeURIComponent(vi.mocked(webFetch).mock.calls[0]![0])).toBe(
    '/orders?size=50&roomId=b-1,b-2&page=0&place={"id":1}',
  )
})
