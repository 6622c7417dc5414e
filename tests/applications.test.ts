import { mkdtemp, copyFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Application, ApplicationDetail } from '../src/apis/customizedProcess'
import {
  button,
  chooseFiles,
  holdBack,
  openApp,
  openSignedIn,
  operate,
  page,
  postToOperator,
  question,
  see,
  signIn,
  tap,
} from './phone.ts'

const LIST = 'pages/package-apply/apply-list'

/** Opens a page as 138 0000 0007, who works for two companies in two towers. */
async function openApplications(path = LIST): Promise<Page> {
  const app = await openApp(`/#/${path}`)
  await signIn(app, '13800000007')
  return app
}

async function open(app: Page, form: string): Promise<void> {
  await tap(app, '发起申请')
  await tap(app, form)
  await tap(app, /^发起$/)
}

async function attach(app: Page, choose: () => Promise<void>, ...names: string[]): Promise<void> {
  const folder = await mkdtemp(join(tmpdir(), 'applications-'))
  const files = names.map((name) => join(folder, name))
  await Promise.all(files.map((file) => copyFile('src/static/img/repair/video-play.png', file)))
  await chooseFiles(app, choose, files)
}

/** Decides on the open application as the property. */
async function decide(app: Page, answer: 'approve' | 'reject' | 'return'): Promise<void> {
  const id = new URLSearchParams(app.url().split('?').at(-1)).get('requestId')!
  await postToOperator(app, 'applications', { id, answer })
}

test('the list is searched, filtered and loaded to its end', async () => {
  const app = await openApplications()
  const rows = page(app).locator('article')
  await rows.first().waitFor()
  for (let count = 0; count < 24; count = await rows.count()) await rows.last().scrollIntoViewIfNeeded()
  expect(await rows.count()).toBe(24)

  await page(app).getByRole('tab', { name: '处理中' }).click()
  await see(app, '没有更多')
  expect(await rows.count()).toBe(8)
  expect(await rows.filter({ hasText: '处理中' }).count()).toBe(8)
  await page(app).getByPlaceholder('请输入表单名称').fill('没有')
  await tap(app, '筛选')
  await see(app, '当前暂无服务申请记录')

  await tap(app, '发起申请')
  const sheet = page(app).getByRole('dialog')
  await sheet.getByText('通用申请表').waitFor()
  await sheet.getByPlaceholder('请输入表单名称').fill('货梯')
  // The input stays when another building is chosen.
  await sheet.getByText('3号楼').click()
  await expect.poll(() => sheet.locator('li').allInnerTexts()).toEqual(['货梯使用申请表'])
})

test('an application with all fields is shown as it was sent, and is withdrawn', async () => {
  const app = await openApplications()
  await open(app, '通用申请表')

  await tap(app, '提交')
  await see(app, '请选择时间')
  await tap(app, /^时间/)
  // The start, the end, and the whole range.
  for (let step = 0; step < 3; step += 1) await tap(app, '确认')
  await page(app).getByRole('radio', { name: '女' }).click()
  await attach(app, () => tap(app, '+ 添加附件'), 'setup.EXE')
  await app.getByText('文件setup.EXE类型不被允许').waitFor()
  const store = await holdBack(app, /bucket/)
  await attach(app, () => tap(app, '+ 添加附件'), '合同 1.pdf')
  // Nothing is sent before the file is stored. The file's row and a message both say so.
  await tap(app, '提交')
  await app.getByText('上传中').nth(1).waitFor()
  store()
  await see(app, '合同 1.pdf')
  await tap(app, /^添加$/)
  await tap(app, '上传照片')
  await attach(app, () => tap(app, '从手机相册选择'), 'hall.png')
  await page(app).locator('.media-tiles .picture').waitFor()
  await tap(app, /^添加$/)
  await tap(app, '上传视频')
  await chooseFiles(app, () => tap(app, '从手机相册选择'), ['gateway/samples/tap.mp4'])
  // The video was compressed.
  await button(app, /^视频/).waitFor()
  await page(app).getByRole('textbox', { name: '申请事项' }).fill('开放日 <30 人')

  const sending = app.waitForRequest((request) => request.url().endsWith('/customized-process/v1/req'))
  await button(app, '提交').dblclick()
  const sent = (await sending).postDataJSON() as Application
  expect(sent.attachments.map(({ name, type }) => [name, type])).toEqual([
    ['合同 1.pdf', 'pdf'],
    ['hall.png', 'png'],
    ['video.mp4', 'mp4'],
  ])

  const answering = app.waitForResponse((reply) => reply.url().includes('/customized-process/v1/req/detail'))
  await tap(app, '查看详情')
  const { data } = (await (await answering).json()) as { data: ApplicationDetail }
  expect(data.customFields).toEqual(sent.customFields)
  const [start, end] = sent.customFields.timeRange as string[]
  for (const text of ['青禾设计', '1801', '女', `${start} - ${end}`, '合同 1.pdf', '开放日 <30 人']) {
    await see(app, text)
  }

  await tap(app, '撤回')
  await question(app).getByText('确认', { exact: true }).click()
  await see(app, '撤销人：顾言')
  await tap(app, /^返回$/)
  const rows = page(app).locator('article')
  await expect.poll(() => rows.first().innerText()).toMatch(/通用申请表[^]*已撤销/)
  // The second tap on the button hasn't sent a second application.
  expect(await rows.nth(1).innerText()).not.toContain('通用申请表')
})

test('the property rejects one application and sends another back', async () => {
  const app = await openApplications()
  for (const [answer, title, remark] of [
    ['reject', '审核驳回', '拒绝备注：该时段已有施工安排，请改期'],
    ['return', '已回退', '回退原因：请补充材料后重新提交'],
  ] as const) {
    await open(app, '其他事项申请')
    await page(app).getByRole('textbox', { name: '申请事项' }).fill('借用大堂')
    await tap(app, '提交')
    await tap(app, '查看详情')
    await see(app, '借用大堂')
    await decide(app, answer)
    await app.reload()
    await see(app, title)
    await see(app, remark)
    await tap(app, /^返回$/)
  }
})

test('an approved purchase is paid while the app is at another project, and gets its invoice', async () => {
  const path = '/pages/package-apply/apply-detail?requestId=request-5'
  const app = await openSignedIn(path, '13800000007', '1201')
  await tap(app, '去支付')
  await app.getByRole('dialog').getByText('支付宝').click()
  await app.getByText('requestPayment:ok').click()
  await tap(app, '查看详情')
  await tap(app, '去开票')
  await page(app).getByPlaceholder('填写需要开具发票的名称').fill('顾言')
  await page(app).getByPlaceholder('用于收取电子发票').fill('gu.yan@qinghe.example')
  await tap(app, '提交申请')
  await see(app, '已开票')
  await app.goBack()
  await tap(app, '查看发票')
})

test('a withdrawal without a response appears in the list immediately', async () => {
  const app = await openApplications()
  const application = page(app).locator('article', { hasText: '撤回' }).first()
  const recalled = page(app).locator('article', { hasText: '已撤销' })
  await application.waitFor()
  const before = await recalled.count()
  await operate(app, 'Answers of all services', 'lost after a change')
  await application.getByRole('button', { name: '撤回' }).click()
  await app.getByRole('button', { name: '确认', exact: true }).click()
  await expect.poll(() => recalled.count()).toBe(before + 1)
})
