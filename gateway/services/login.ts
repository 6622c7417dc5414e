import { Hono } from 'hono'
import type { TokenResponse, WeChatTokenResponse } from '../../src/apis/login'
import { redeemCode, refuseCode } from '../codes'
import { Choice } from '../operator/choices'
import { ok, refuse } from '../reply'
import { endSession, isRenewalDown, issueTokens, openPartnerSession, renewTokens, signedIn } from '../session'
import { newPerson, people, type Person } from '../world/people'

/** The last user who has signed in through WeChat. Login codes of WeChat open their account. */
let wechatOwner: Person | undefined

const wechat = new Choice('Ids of WeChat users', ['are known', 'are refused'])

type Form = Record<string, string>

function tokensFor({ user, lbsId }: Person, isNewUser = false): TokenResponse {
  return { ...issueTokens(user), lbsId, isNewUser, headEmpty: !user.avatar }
}

export const login = new Hono()
  .post('/v1/auth/phone-login', async (context) => {
    const { phoneNumber, verifyCode, areaCode } = await context.req.parseBody<Form>()
    if (!phoneNumber || !redeemCode(phoneNumber, verifyCode ?? '')) {
      return refuseCode(context)
    }
    const known = people.find(({ user }) => user.phoneNumber === phoneNumber)
    const person = known ?? newPerson(phoneNumber, areaCode)
    if (!known) people.push(person)
    return ok<TokenResponse>(context, tokensFor(person, !known))
  })
  .post('/v1/auth/openid-login', (context) =>
    ok<WeChatTokenResponse>(context, {
      ...(wechatOwner
        ? tokensFor(wechatOwner)
        : { access_token: '', refresh_token: '', isNewUser: false, headEmpty: false }),
      needLogin: !wechatOwner,
      unionId: 'union-1',
    }),
  )
  .post('/v1/auth/authorized-phone-login', (context) => {
    wechatOwner = people[0]!
    return ok<TokenResponse>(context, tokensFor(wechatOwner))
  })
  .post('/v1/oauth/renewToken', async (context) => {
    if (isRenewalDown()) return context.body(null, 503)
    const { refreshToken } = await context.req.parseBody<Form>()
    const renewed = renewTokens(refreshToken ?? '')
    if (!renewed) {
      return refuse(context, '300002', { zh: '请重新登录', en: 'Please log in again' })
    }
    return ok<TokenResponse>(context, { ...renewed, isNewUser: false, headEmpty: false })
  })
  .post('/v1/auth/logout', signedIn, (context) => {
    endSession(context.var.user)
    return ok(context, null)
  })
  .post('/v1/wx/config/openId', async (context) => {
    const { code } = await context.req.json<{ code: string }>()
    if (wechat.value === 'are refused') {
      return refuse(context, '100010', { zh: '微信授权已失效', en: 'WeChat no longer knows this user' })
    }
    return ok(context, `openid-${code}`, { unionId: 'union-1' })
  })
  .post('/v1/oauth/credit/staging', signedIn, (context) => context.text(openPartnerSession(context.var.user)))
