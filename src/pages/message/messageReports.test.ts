import { expect, test, vi } from 'vitest'
import type { Notice } from '@/apis/messageCenter'
import { Analytics } from '@/platform/reports'
import '@/store'
import { reportAnswer, reportNotice, reportReadAll } from './messageReports'

test('events repeat the fields of earlier events, but not those of an opened entry', () => {
  const track = vi.spyOn(Analytics.prototype, 'track').mockImplementation(() => undefined)
  const reported = () => JSON.parse(JSON.stringify(track.mock.lastCall?.[1])) as Record<string, unknown>
  const notice = { id: '1', title: '停水', isRead: false } as Notice
  const page = { content: [notice], first: true, last: true, totalPages: 1, totalElements: 1 }

  reportAnswer('NOTICE', ['bill'], { page: 0, size: 10 }, page)
  expect(reported()).toMatchObject({ action: 700, is_filter: 1, filter_metadata: ['bill'], result_num: 1 })
  reportNotice(notice, [])
  expect(reported()).toMatchObject({ action: 100, tab_name: 'notice', is_filter: 0, item_list_id: ['1'] })

  reportReadAll('MESSAGE')
  expect(reported()).toMatchObject({
    action: 101,
    tab_name: 'message',
    is_filter: 0,
    item_click_name: '停水',
  })
  expect(reported()).not.toHaveProperty('item_list_id')
  expect(reported()).not.toHaveProperty('item_click_id')
})
