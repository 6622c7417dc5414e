import { expect, test, vi } from 'vitest'
import { http } from './http'
import { webFetch } from './webFetch'

vi.mock('./webFetch')

test('an address has the entries of lists side by side, records as JSON, and nothing of what is absent', async () => {
  vi.mocked(webFetch).mockImplementation(async () => new Response('{}'))
  const data = { roomId: ['b-1', 'b-2'], page: 0, place: { id: 1 }, name: undefined }
  await http({ url: '/orders?size=50', data })
  expect(decodeURIComponent(vi.mocked(webFetch).mock.calls[0]![0])).toBe(
    '/orders?size=50&roomId=b-1,b-2&page=0&place={"id":1}',
  )
})
