import type { ResultPage } from '@/apis/config/resultPage'
import type { BizType, Message, Notice } from '@/apis/messageCenter'
import { tracker } from '@/app/reports/tracking'
import { useAppStore } from '@/store/app'

/** Events of the notices and messages. `tags` are those of the filter. */

const STEPS = { openEntry: 100, readAll: 101, askForList: 600, showList: 700 }

/** Fields that later events must not repeat after an entry was opened. All others stay until they change. */
const FIELDS_OF_ENTRY = [
  'tab_name',
  'item_list_id',
  'page_total',
  'page',
  'page_size',
  'result_num',
  'item_click_id',
  'item_metadata',
  'audittype',
  'item_lbs_id',
  'item_lbs_name',
  'sender',
  'send_time',
  'status',
  'next_page_url',
  'next_page_title',
]

function report(
  step: keyof typeof STEPS,
  tab: BizType,
  tags: readonly string[],
  fields: Record<string, unknown> = {},
): void {
  const event = tracker('message_management')
  const { eventData } = event
  const filter = { is_filter: tags.length > 0 ? 1 : 0, filter_metadata: tags }
  Object.assign(eventData, { tab_name: tab.toLowerCase() }, step !== 'readAll' && filter, fields)
  event.track(STEPS[step])
  if (step === 'openEntry') for (const field of FIELDS_OF_ENTRY) eventData[field] = undefined
}

export const reportQuestion = (tab: BizType, tags: readonly string[]) => report('askForList', tab, tags)

export function reportAnswer(
  tab: BizType,
  tags: readonly string[],
  query: { page: number; size: number },
  { content, totalPages, totalElements }: ResultPage<{ id: string }>,
): void {
  report('showList', tab, tags, {
    item_list_id: content.map(({ id }) => id),
    page_total: totalPages,
    page: query.page,
    page_size: query.size,
    result_num: totalElements,
  })
}

export const reportReadAll = (tab: BizType) => report('readAll', tab, [])

export function reportNotice(notice: Notice, tags: readonly string[]): void {
  report('openEntry', 'NOTICE', tags, {
    ...fieldsOf(notice),
    item_click_name: notice.title,
    sender: notice.createUserName,
    send_time: notice.sendTime,
  })
}

export function reportMessage(
  message: Message,
  tags: readonly string[],
  type: string,
  address: string,
): void {
  report('openEntry', 'MESSAGE', tags, {
    ...fieldsOf(message),
    send_time: message.createTime,
    item_metadata: type,
    next_page_title: type,
    next_page_url: address,
  })
}

function fieldsOf({ id, isRead }: Notice | Message) {
  const site = useAppStore().lbsDefault
  return {
    item_click_id: id,
    audittype: site.format,
    item_lbs_id: site.id,
    item_lbs_name: site.name,
    status: isRead,
  }
}
