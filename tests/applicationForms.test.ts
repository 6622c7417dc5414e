import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Application, ApplicationDetail } from '../src/apis/customizedProcess'
import { chooseFiles, openApp, page, signIn, tap } from './phone.ts'

const sheet = (app: Page) => page(app).getByRole('dialog')
const write = (app: Page, field: string, text: string, position = 0) =>
  page(app).getByRole('textbox', { name: field }).nth(position).fill(text)

async function chooseRooms(app: Page, ...names: string[]): Promise<void> {
  await tap(app, /^申请单元/)
  for (const name of names) await sheet(app).getByText(name, { exact: true }).last().click()
  await sheet(app).getByText('提交', { exact: true }).click()
}

async function confirm(app: Page, times = 1): Promise<void> {
  for (let time = 0; time < times; time += 1) await sheet(app).getByText('确认', { exact: true }).click()
}

/** Confirms the proposed start, the proposed end, and then the whole range. */
async function chooseNow(app: Page, opener: string | RegExp): Promise<void> {
  await tap(app, opener)
  await confirm(app, 3)
  await sheet(app).waitFor({ state: 'detached' })
}

const line = (label: string, value: string, { align = 'center', rigid = '' } = {}) =>
  `<div style="display:flex;align-items: ${align};"><div style="width:100px; padding:3px;text-align:right;font-weight:bold;${rigid}" >${label}</div><div style="padding:3px;">${value}</div></div>`
const summary = (...lines: string[]) =>
  `<div style="display:flex;flex-direction: column;gap: 10px;">${lines.join('')}</div>`

const me = { applicationPerson: '顾言', contactPerson: '顾言', contactPhone: '13800000007' }
const nothingToRead = { contactUser: '', contactPhone: '', htmlContent: '', buildingName: '', roomName: '' }
const twoRooms = [
  { buildingId: '10013', buildingName: '3号楼', id: '100130501', roomNo: '3号楼-0501' },
  { buildingId: '10013', buildingName: '3号楼', id: '100130601', roomNo: '3号楼-0601' },
]

interface Filing {
  form: string
  building: string
  fill(app: Page): Promise<void>
  /** What must have been sent. Times and files are copied from `sent`. */
  expected(sent: Application): { customFields: object; oaContent: object }
  /** The texts on the detail page, besides tenant and applicant. */
  texts: string[]
}

const filings: Filing[] = [
  {
    form: '加时空调申请',
    building: '3号楼',
    async fill(app) {
      await chooseRooms(app, '6层', '0601', '5层', '0501')
      await chooseNow(app, '添加时间')
      // Another method clears the times.
      await page(app).getByRole('radio', { name: '按日期申请' }).click()
      await tap(app, '提交')
      await app.getByText('请选择申请时间').first().waitFor()
      await chooseNow(app, '添加时间')
      await write(app, '申请原因/备注', '赶工 <周末>')
    },
    expected({ customFields }) {
      const [{ startTime, endTime, rangeTime }] = customFields.applicationTime as [
        { startTime: string; endTime: string; rangeTime: string[] },
      ]
      const flags = { startTimeMissError: false, endTimeMissError: false, rangeTimeMissError: false }
      const time = `${rangeTime.join(' - ')}    ${startTime.slice(11)} - ${endTime.slice(11)}`
      const align = 'flex-start'
      return {
        customFields: {
          ...me,
          tenantName: '见山建筑',
          scopes: ['100130601', '100130501'],
          applicationMethod: 1,
          applicationTime: [{ startTime, endTime, rangeTime, ...flags }],
          reason: '赶工 <周末>',
        },
        oaContent: {
          contactUser: '顾言',
          contactPhone: '13800000007',
          buildingName: '3号楼',
          roomName: '0501,0601',
          htmlContent: summary(
            line('申请单元', '3号楼-0501,3号楼-0601', { align }),
            line('申请方式', '按日期申请', { align }),
            line(
              '申请时间',
              `<ol style="padding-left:0;margin-top: 0;margin-bottom: 0;"><li>${time}</li></ol>`,
              { align },
            ),
            line('申请原因', '赶工 &lt;周末&gt;', { align }),
          ),
        },
      }
    },
    texts: ['0501', '0601', '按日期申请', '赶工 <周末>'],
  },
  {
    form: '加时空调撤销',
    building: '1号楼',
    async fill(app) {
      await chooseRooms(app, '1801')
      await chooseNow(app, '添加时间')
      await write(app, '撤销原因/备注', '不加班了')
    },
    expected: ({ customFields }) => ({
      customFields: {
        ...me,
        tenantName: '青禾设计',
        scopes: ['b-101-1801'],
        applicationMethod: 0,
        applicationTime: customFields.applicationTime,
        reason: '不加班了',
      },
      oaContent: { htmlContent: expect.stringContaining('>撤销原因</div>') as string },
    }),
    texts: ['1801', '撤销方式', '按天申请', '不加班了'],
  },
  {
    form: '货梯使用申请表',
    building: '3号楼',
    async fill(app) {
      await chooseRooms(app, '0501', '6层', '0601')
      await chooseNow(app, '添加时间')
      await tap(app, '添加时间')
      await confirm(app, 2)
      // A year later is refused, and the sheet stays open.
      await sheet(app).getByRole('listbox').first().locator('[aria-selected=true] + li').click()
      await confirm(app)
      await sheet(app).getByText('日期范围不超过1天').waitFor()
      await sheet(app).getByText('取消', { exact: true }).click()
      await write(app, '申请原因', '搬家具')
    },
    expected({ customFields }) {
      const [{ frame }] = customFields.timeFrame as [{ frame: string[] }]
      return {
        customFields: {
          ...me,
          scopes: ['100130501', '100130601'],
          timeFrame: [{ frame, missError: false }],
          expireTime: frame[1],
          scopesArr: twoRooms,
          reason: '搬家具',
        },
        oaContent: nothingToRead,
      }
    },
    texts: ['0501', '0601', '搬家具'],
  },
  {
    form: '临时施工申请表',
    building: '3号楼',
    async fill(app) {
      await chooseRooms(app, '0501', '6层', '0601')
      await chooseNow(app, /^时段/)
      await page(app).getByText('1天', { exact: true }).waitFor()
      // Three fields of the worker are empty, but only one complaint is shown.
      await tap(app, '提交')
      await page(app).getByText('请输入正确的现场人员信息').waitFor()
      await write(app, '名称', '赵建国')
      await write(app, '公司名称', '安筑装饰')
      await write(app, '证件号码', '310101198813071234')
      await tap(app, '提交')
      await page(app).getByText('请输入正确的现场人员信息').waitFor()
      await write(app, '证件号码', '31010119880307123x')
      await tap(app, '添加用户')
      await write(app, '名称', '钱明', 2)
      await write(app, '证件号码', '310101199001011234', 1)
      await write(app, '申请原因', '换隔断')
    },
    expected({ customFields }) {
      const timeFrame = customFields.timeFrame as string[]
      const worker = (name: string, idNumber: string, companyNameMissError: boolean) => {
        const flags = { nameMissError: false, companyNameMissError, idNumberMissError: false }
        return { name, companyName: '安筑装饰', idNumber, ...flags }
      }
      return {
        customFields: {
          ...me,
          scopes: ['100130501', '100130601'],
          timeFrame,
          expireTime: timeFrame[1],
          scopesArr: twoRooms,
          personInformation: [
            worker('赵建国', '31010119880307123x', false),
            worker('钱明', '310101199001011234', true),
          ],
          reason: '换隔断',
        },
        oaContent: nothingToRead,
      }
    },
    texts: ['1天', '换隔断', '现场人员信息2', '钱明', '310101199001011234'],
  },
  {
    form: '名录条申请',
    building: '1号楼',
    async fill(app) {
      await write(app, '中文名称', '青禾')
      await tap(app, '提交')
      await app.getByText('请输入名录条的英文名称').first().waitFor()
      await write(app, '英文名称', 'Qinghe & Co')
      const logo = { name: 'logo.pdf', mimeType: 'application/pdf', buffer: Buffer.from('logo') }
      await chooseFiles(app, () => tap(app, '+ 添加附件'), logo)
      await page(app).getByText('logo.pdf').waitFor()
      await write(app, '备注', '金色')
    },
    expected({ customFields, attachments }) {
      expect(attachments).toMatchObject([{ name: 'logo.pdf', type: 'pdf' }])
      const rigid = 'flex-shrink:0;'
      return {
        customFields: {
          tenantName: '青禾设计',
          scopes: { id: 'b-101-1801', name: '1号楼-1801' },
          chineseName: '青禾',
          englishName: 'Qinghe & Co',
          chineseAttachment: customFields.chineseAttachment,
          remark: '金色',
        },
        oaContent: {
          contactUser: '',
          contactPhone: '',
          buildingName: '1号楼',
          roomName: '1801',
          htmlContent: summary(
            line('申请单元：', '1号楼-1801', { rigid }),
            line('中文名称：', '青禾', { rigid }),
            line('英文名称：', 'Qinghe &amp; Co', { rigid }),
            line('备注：', '金色', { rigid }),
          ),
        },
      }
    },
    texts: ['1801', 'Qinghe & Co', 'logo.pdf', '金色'],
  },
  {
    form: '物品购买申请表',
    building: '1号楼',
    async fill(app) {
      await tap(app, /^名称/)
      await sheet(app).getByText('确认', { exact: true }).click()
      await tap(app, /^数量/)
      await sheet(app).getByRole('textbox').fill('7')
      await sheet(app).getByRole('button', { name: '增加' }).click()
      await confirm(app)
      await tap(app, '添加物品')
      await tap(app, '提交')
      await page(app).getByText('请选择第2个物品').waitFor()
      await tap(app, '删除 物品详情2')
      await write(app, '备注', '周五送到')
      // In the form in which phones fill it in.
      await write(app, '联系电话', '+86 138-0000-0007')
    },
    expected: () => ({
      customFields: {
        tenantName: '青禾设计',
        scopes: ['b-101-1801'],
        applicationPerson: '顾言',
        contactPhone: '13800000007',
        goodsList: [
          {
            id: 'goods-1',
            price: 30,
            amount: 8,
            desc: '补办或新增员工门禁卡',
            priceMissError: true,
            idMissError: false,
          },
        ],
        subTotal: '240.00',
        payableTotal: '216.00',
        discount: 9,
        remark: '周五送到',
      },
      oaContent: {
        contactUser: '顾言',
        contactPhone: '13800000007',
        buildingName: '1号楼',
        roomName: '1801',
        amount: '216.00',
        subject: '物品购买',
        htmlContent: expect.stringMatching(
          /240\.00元<.*>折扣：<.*>9折<.*>应付金额：<.*>216\.00元<.*>周五送到</,
        ) as string,
      },
    }),
    texts: ['门禁卡', '8个', '¥216.00', '小计 ¥240.00，可享受9折优惠', '周五送到'],
  },
]

test.each(filings)('$form is filed, found and read back', async (filing) => {
  const app = await openApp('/#/pages/package-apply/apply-list')
  await signIn(app, '13800000007')
  await tap(app, '发起申请')
  await tap(app, filing.building)
  await tap(app, filing.form)
  await tap(app, /^发起$/)
  await filing.fill(app)

  const sending = app.waitForRequest((request) => request.url().endsWith('/customized-process/v1/req'))
  await tap(app, '提交')
  const sent = (await sending).postDataJSON() as Application
  const { customFields, oaContent } = filing.expected(sent)
  const { fields } = sent.customFields
  expect(sent.customFields).toEqual({ fields, remark: '', ...customFields })
  expect(sent.oaContent).toMatchObject(oaContent)

  await tap(app, '查看详情')
  await tap(app, /^返回$/)
  const newest = page(app).locator('article').first()
  await newest.getByText(filing.form).waitFor()
  const answering = app.waitForResponse((reply) => reply.url().includes('/customized-process/v1/req/detail'))
  await newest.getByText('查看').click()
  const { data } = (await (await answering).json()) as { data: ApplicationDetail }
  expect(data.customFields).toEqual(sent.customFields)
  for (const text of [sent.tenantName, ...filing.texts]) {
    await page(app).getByText(text, { exact: true }).first().waitFor()
  }
})
