import { expect, test } from 'vitest'
import {
  arrives,
  button,
  go,
  holdBack,
  leaveForAMoment,
  openApp,
  openSignedIn,
  operate,
  page,
  see,
  sentCode,
  tap,
} from './phone.ts'

/** Unusual responses of the services that no other journey covers. */

const PLACES = 'Odd answers about places'
const PEOPLE = 'Odd answers about people'
const ORDERS = 'Odd answers about orders'

test("a project opens although one of its buildings is empty, and the current site stays if another can't be opened", async () => {
  const app = await openApp()
  await operate(app, PLACES, 'a site with an empty building')
  await tap(app, '去公寓')
  await button(app, '去办公楼').waitFor()
  const failure = app.getByText('出错了，请稍后重试')
  for (const answer of ['no such site', 'no such brand']) {
    await operate(app, PLACES, answer)
    await tap(app, '去办公楼')
    await failure.waitFor()
    await failure.waitFor({ state: 'detached' })
  }
  expect(await app.evaluate(() => localStorage.getItem('DEFAULT_LBS_ID'))).toBe('"1002"')
})

test('pages work without optional fields, and say so if a required one is missing', async () => {
  const app = await openSignedIn('/pages/account/setup')
  await see(app, 'Version')
  const answers = [
    [PLACES, 'floors that are no list', '/pages/package-profile/env-info/index', '空气质量：'],
    [PEOPLE, 'no membership', '/pages/points/self-service-points', '当前积分：0'],
    [ORDERS, 'no calendar', '/pages/package-profile/space/space', '重试'],
  ] as const
  for (const [choice, answer, path, text] of answers) {
    await operate(app, choice, answer)
    await go(app, path)
    await see(app, text)
  }
})

test("an identity without a company doesn't affect the others", async () => {
  const app = await openSignedIn('/pages/account/setup', '13800000007')
  await operate(app, PEOPLE, 'one more identity, without a company')
  await go(app, '/pages/package-apply/apply-list')
  await tap(app, '发起申请')
  await tap(app, '3号楼')
  await go(app, '/pages/tabbar/home/home')
  const signing = app.waitForRequest(/signWithBuildingIds/)
  await tap(app, '机器人送餐')
  expect(new URL((await signing).url()).searchParams.get('buildingIds')).toBe('b-101,10013')
})

test('if the mail service refuses an address, the user can enter another one', async () => {
  const identities = '/pages/package-profile/user-auth/my-auth/my-auth'
  const app = await openSignedIn(identities, '13800000006', '1202')
  await operate(app, PEOPLE, 'an e-mail address refused with HTTP 403')
  const expired = page(app).getByRole('article').filter({ hasText: '拓川物流' })
  await expired.getByRole('button', { name: '激活' }).click()
  const address = page(app).getByPlaceholder('请填写有效邮箱')
  await address.fill('zhixing.xu@tuochuan.example')
  await tap(app, '发送验证码')
  await app.getByRole('button', { name: '重新输入' }).click()
  await expect.poll(() => address.inputValue()).toBe('')
})

test('an order that the service returns without a number is still made', async () => {
  const app = await openSignedIn('/pages/package-repair/index/index', '13800000001', '1002')
  await operate(app, ORDERS, 'made, but without a number')
  await tap(app, '发起报修')
  await page(app).getByPlaceholder('请详尽填写报修内容').fill('门铃不响')
  await tap(app, '下一步')
  await page(app).getByPlaceholder('请输入联系电话').fill('13800000001')
  await tap(app, '立即预约')
  await see(app, '提交成功')
})

test('an account is closed although there was no response', async () => {
  const app = await openSignedIn(
    '/pages/package-profile/account-security/rephone/rephone?type=cancelaccount',
    '13800000003',
  )
  await tap(app, '获取验证码')
  await see(app, '重新获取')
  await app.getByPlaceholder('请输入短信验证码').fill(await sentCode(app, '13800000003'))
  // A request in the background must not be the first to notice that the session is over.
  await holdBack(app, /\/questionnaire\//)
  await operate(app, 'Answers of all services', 'lost after a change')
  await tap(app, '注销')
  await app.getByRole('button', { name: '确认注销' }).click()
  await app.getByText('没有收到回复').waitFor()
  await operate(app, 'Answers of all services', 'normal')
  // A user who leaves to look for the text message must not find a sign-in page when they return.
  await Promise.all([app.waitForResponse(/users\/current/), leaveForAMoment(app)])
  await tap(app, '注销')
  await app.getByRole('button', { name: '确认注销' }).click()
  await see(app, '注销成功')
  await arrives(app, '/pages/common/successpage/successpage')
  expect(await app.evaluate(() => localStorage.getItem('secure:SESSION_USER'))).toBeNull()
})
