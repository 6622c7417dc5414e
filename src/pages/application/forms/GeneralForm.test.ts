import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { createApp, h, nextTick } from 'vue'
import type { Application, ApplicationDetail, FormDefinition } from '@/apis/customizedProcess'
import { toasts } from '@/platform/messages'
import { pageKey } from '@/platform/pages'
import { Page } from '@/platform/pages/page'
import { useAppStore } from '@/store/app'
import type { CustomerUser } from '@/store/records'
import type { FormProps } from '../form/useApplicationForm'
import type { Tenant } from '../tenants'
import GeneralForm from './GeneralForm.vue'

const room = { id: 'r1', roomNo: '1801', buildingId: 'b1', buildingName: 'A&B' }
const tenants = [
  { tenantId: 't1', tenantName: '青禾', userName: '顾言', floors: [{ id: 'f1', rooms: [room] }] },
] as unknown as Tenant[]

const send = { isBusy: false, run: vi.fn<(application: Application) => Promise<void>>() }

beforeEach(() => {
  toasts.value = []
  setActivePinia(createPinia())
  useAppStore().userInfo = { loading: false, data: { phoneNumber: '13800000007' } as CustomerUser }
})

function show(props: Omit<FormProps, 'tenants' | 'send'> & Partial<FormProps>): HTMLElement {
  const root = document.createElement('div')
  const app = createApp(() => h(GeneralForm, { tenants, send, ...props }))
  app.provide(pageKey, new Page('/a', { path: 'a', title: '' }, GeneralForm)).mount(root)
  onTestFinished(() => app.unmount())
  return root
}

const configured = (applyValue?: unknown) => {
  const showFields = { common: { applyValue }, layout: { static: true } }
  return { mode: 'LAUNCH', definition: { id: 'form-1', showFields } as unknown as FormDefinition } as const
}

async function submit(form: HTMLElement): Promise<Application | undefined> {
  await nextTick()
  form.querySelector<HTMLElement>('footer button:last-child')!.click()
  // Complaints are shown after the next rendering.
  await nextTick()
  return send.run.mock.lastCall?.[0]
}

function write(form: HTMLElement, field: string, text: string): void {
  const input = form.querySelector<HTMLInputElement>(field)!
  input.value = text
  input.dispatchEvent(new Event('input'))
}

const cell = (label: string, value: string, rigid = 'flex-shrink:0;') =>
  `<div style="display:flex;align-items: center;"><div style="width:100px; padding:3px;text-align:right;font-weight:bold;${rigid}" >${label}</div><div style="padding:3px;">${value}</div></div>`

test('a form with its own fields sends them, together with the summary for the back office', async () => {
  const form = show(
    configured([
      { key: 'gender', required: false },
      { key: 'timeRange', required: false },
    ]),
  )
  write(form, 'textarea', '<b>1</b>')
  form.querySelectorAll<HTMLElement>('[role=radio]')[1]!.click()
  const { customFields, oaContent, attachments } = (await submit(form))!

  const { fields, ...values } = customFields
  expect(values).toEqual({
    tenantName: '青禾',
    scopes: 'r1',
    remark: '',
    applicationPerson: '顾言',
    gender: 2,
    applicationItem: '<b>1</b>',
  })
  expect(Object.keys(fields)).toEqual(['common'])
  expect(fields.common!.applyValue).toHaveLength(6)
  expect(attachments).toEqual([])
  expect(oaContent).toMatchObject({ contactPhone: '13800000007', buildingName: 'A&B', roomName: '1801' })
  const rows = [
    cell('申请单元：', 'A&amp;B-1801'),
    cell('性别：', '女'),
    cell('开始时间：', '', ''),
    cell('结束时间：', '', ''),
    cell('申请事项：', '&lt;b&gt;1&lt;/b&gt;'),
  ]
  expect(oaContent.htmlContent).toBe(
    `<div style="display:flex;flex-direction: column;gap: 10px;">${rows.join('')}</div>`,
  )
})

test.each([
  [['contactPhone'], '+8613800', '请输入正确的手机号码'],
  [['contactPhone'], '', '请输入联系方式'],
  [[{ key: 'contactPhone', required: false }], '+8613800', undefined],
])('with the fields %j, the phone number "%s" has the complaint: %s', async (fields, phone, complaint) => {
  const form = show(configured(fields))
  write(form, 'input[type=tel]', phone)
  write(form, 'textarea', 'x')
  const sent = await submit(form)
  expect(sent ? undefined : toasts.value[0]?.text).toBe(complaint)
})

test('a person that the user has written stays when they choose the tenant', async () => {
  const other = { ...tenants[0]!, tenantId: 't2', userName: '顾先生' }
  const form = show({ ...configured(['usePerson']), tenants: [other, ...tenants] })
  write(form, 'input:not([readonly])', '王芳')
  for (const next of ['[aria-haspopup=dialog]', '.k-toolbar .confirm']) {
    form.querySelector<HTMLElement>(next)!.click()
    await nextTick()
  }
  expect([...form.querySelectorAll('input')].map(({ value }) => value)).toEqual(['顾先生', '王芳'])
})

test("a phone number that the user has written isn't overwritten when their record loads again", async () => {
  const form = show(configured(['contactPhone']))
  const phone = form.querySelector<HTMLInputElement>('input[type=tel]')!
  const hear = async (phoneNumber: string) => {
    useAppStore().userInfo = { loading: false, data: { phoneNumber } as CustomerUser }
    await nextTick()
    return phone.value
  }
  expect(await hear('13900000000')).toBe('13900000000')
  write(form, 'input[type=tel]', '13700000000')
  expect(await hear('13800000007')).toBe('13700000000')
})

test.each([
  ['DETAIL', { usePerson: 1, applicationItem: 0 }, ['usePerson']],
  ['APPROVE', { usePerson: 1 }, []],
] as const)('in mode "%s" with the configuration %j, the user can edit: %j', (mode, customFields, open) => {
  const application = {
    customFields: { fields: { common: { applyValue: ['usePerson'] } }, scopes: 'r1', usePerson: 'usePerson' },
    configNode: { customFields },
  } as unknown as ApplicationDetail
  const inputs = [...show({ mode, application }).querySelectorAll<HTMLInputElement>('input, textarea')]
  expect(inputs.filter(({ disabled }) => !disabled).map(({ value }) => value)).toEqual(open)
})
