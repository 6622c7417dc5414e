import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { back, endSessions, go, openApp, operate, page, see, sentCode, signIn, tap } from './phone.ts'

const ACCOUNT = '/pages/account/account'
const CHANGE_PHONE = '/pages/package-profile/account-security/rephone/rephone?type=rephone'

interface Event {
  event: string
  action?: number
  distinct_id: string
  saglobal_profile_id: string
  mobile?: string
  is_global_sign_up?: 1 | 2
}

/** Returns the events that are sent when the app goes to the background now. */
async function takeEvents(app: Page): Promise<Event[]> {
  const events = await app.evaluate(() => {
    Object.defineProperty(document, 'hidden', { value: true, configurable: true })
    document.dispatchEvent(new Event('visibilitychange', { bubbles: true }))
    Reflect.deleteProperty(document, 'hidden')
    document.dispatchEvent(new Event('visibilitychange', { bubbles: true }))
    const batches = JSON.parse(`[${localStorage.sent}]`) as Event[][]
    localStorage.sent = '[]'
    return batches.flat()
  })
  expect(events.slice(-2).map(({ event }) => event)).toEqual(['app_hide', 'page_leave'])
  return events
}

/** Returns the user of an event, who must be signed in. */
function userOf(event?: Event): string {
  const id = event?.saglobal_profile_id
  expect(id).toMatch(/^\d+$/)
  expect(event?.distinct_id.split('_')[0]).toBe(id)
  return id!
}

async function register(app: Page, phoneNumber: string): Promise<void> {
  await signIn(app, phoneNumber)
  await page(app).getByText('跳过').click()
  await see(app, '用户-')
}

test('reports name the current user, and contain nothing about the last one', async () => {
  const app = await openApp()
  await app.addInitScript(`
    localStorage.sent ??= '[]'
    navigator.sendBeacon = (address, batch) => {
      if (address.includes('sa.gif')) localStorage.sent += ',' + batch
      return true
    }
  `)
  await app.goto(`${new URL(app.url()).origin}/?recorded#${ACCOUNT}`)
  await page(app).getByText('注册/登录').click()
  await signIn(app, '13800000003')
  await tap(app, '设置')
  await tap(app, '账号安全')
  await tap(app, '账号注销')
  await tap(app, '获取验证码')
  await see(app, '重新获取')
  await app.getByPlaceholder('请输入短信验证码').fill(await sentCode(app, '13800000003'))
  await tap(app, '注销')
  await app.getByRole('button', { name: '确认注销' }).click()
  await see(app, '注销成功')
  const closed = (await takeEvents(app)).find(
    ({ event, action }) => event === 'close_account' && action === 200,
  )
  expect(closed?.mobile).toBe('13800000003')
  userOf(closed)

  await back(app)
  await page(app).getByText('注册/登录').click()
  await register(app, '13911112222')
  await go(app, CHANGE_PHONE)
  await see(app, '13911112222')
  await tap(app, '获取验证码')
  const ofNext = await takeEvents(app)
  expect(JSON.stringify(ofNext)).not.toContain('13800000003')
  const next = userOf(ofNext.find(({ is_global_sign_up }) => is_global_sign_up === 1))

  // Another user signs in after the session has expired.
  await go(app, ACCOUNT)
  await endSessions(app)
  await app.reload()
  await page(app).getByPlaceholder('请输入您的手机号码').waitFor()
  await operate(app, 'Renewal of tokens', 'allowed')
  await operate(app, 'Access tokens', 'valid')
  await register(app, '13911113333')
  const ofLast = await takeEvents(app)
  const signInSteps = ofLast.filter(({ mobile }) => mobile)
  expect(signInSteps.map(({ action, is_global_sign_up }) => [action, is_global_sign_up])).toContainEqual([
    200, 1,
  ])
  for (const { mobile, distinct_id } of signInSteps) {
    expect(mobile).toBe('13911113333')
    expect(distinct_id).not.toContain(next)
  }
  expect(userOf(ofLast.at(-1))).not.toBe(next)
})
