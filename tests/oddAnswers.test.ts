import { expect, test } from 'vitest'
import { arrives, leaveForAMoment, openSignedIn, operate, page, see, sentCode, tap } from './phone.ts'

/** What services may answer, and the other journeys don't meet. */

test('what is made without a name is made all the same', async () => {
  const app = await openSignedIn('/pages/package-repair/index/index', '13800000001', '1002')
  await operate(app, 'Odd answers about orders', 'made, but without a number')
  await tap(app, '发起报修')
  await page(app).getByPlaceholder('请详尽填写报修内容').fill('门铃不响')
  await tap(app, '下一步')
  await page(app).getByPlaceholder('请输入联系电话').fill('13800000001')
  await tap(app, '立即预约')
  await see(app, '提交成功')
})

test('an account is closed although nobody has said so', async () => {
  const app = await openSignedIn(
    '/pages/package-profile/account-security/rephone/rephone?type=cancelaccount',
    '13800000003',
  )
  await tap(app, '获取验证码')
  await see(app, '重新获取')
  await app.getByPlaceholder('请输入短信验证码').fill(await sentCode(app, '13800000003'))
  await operate(app, 'Answers of all services', 'lost after a change')
  await tap(app, '注销')
  await app.getByRole('button', { name: '确认注销' }).click()
  await app.getByText('没有收到回复').waitFor()
  await operate(app, 'Answers of all services', 'normal')
  // Who looks for the SMS meanwhile doesn't find a sign-in page when he comes back.
  await Promise.all([app.waitForResponse(/renewToken/), leaveForAMoment(app)])
  await tap(app, '注销')
  await app.getByRole('button', { name: '确认注销' }).click()
  await see(app, '注销成功')
  await arrives(app, '/pages/common/successpage/successpage')
  expect(await app.evaluate(() => localStorage.getItem('secure:SESSION_USER'))).toBeNull()
})
