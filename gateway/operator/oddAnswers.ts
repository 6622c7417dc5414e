import type { MiddlewareHandler } from 'hono'
import { putInPlace, type Change } from '../reply'
import { Choice } from './choices'
import { eachField, inData, oneMore } from './sparse'

/*
 * Unusual responses of real services that no record of the sample world causes. One of each group can be selected. All
 * other requests get their normal response.
 */

interface OddAnswer {
  /** The method and the address of the requests. */
  to: RegExp
  /** Changes the body of the normal response. */
  is: Change
  status?: number
}

const AS_ALWAYS = 'as always'
const groups: (() => OddAnswer | undefined)[] = []

function oddAnswers(name: string, answers: Record<string, OddAnswer>): void {
  const choice = new Choice<string>(name, [AS_ALWAYS, ...Object.keys(answers)])
  groups.push(() => answers[choice.value])
}

const nothing = inData(() => null)

const refusal: Change = () => ({ code: '500001', data: null, message: '服务繁忙，请稍后再试' })

/** Changes a field at any depth. */
const field = (name: string, change: Change) =>
  eachField((value, known) => (known === name ? change(value) : value))

const without = (...names: string[]) => eachField((value, name) => (names.includes(name) ? undefined : value))

oddAnswers('Odd answers about places', {
  'no such site': { to: /\/hiveas\/lbs$/, is: () => [] },
  'a site with an empty building': {
    to: /\/hiveas\/lbs$/,
    is: field('buildings', (known) => [{}, ...(known as unknown[])]),
  },
  'no such brand': { to: /\/hiveas\/brand$/, is: () => [] },
  'no lockers yet': { to: /\/building\/list\//, is: field('lockerSwitch', () => false) },
  'floors without their building': { to: /\/v2\/building$/, is: without('buildingId') },
  'floors that are no list': { to: /\/v2\/tenant\/list\//, is: field('floors', () => 'none') },
  'a building without coordinates': { to: /\/building\/[^/]+$/, is: without('lat', 'lon') },
  'countries without English names': { to: /\/country\/codes\//, is: without('enName') },
})

oddAnswers('Odd answers about people', {
  'one more identity, without a company': {
    to: /\/customer\/identities$/,
    is: oneMore((known) => ({ ...known, id: 'identity-0', companyNumber: undefined })),
  },
  'no positions': { to: /\/users\/duties$/, is: refusal },
  'an e-mail address refused with HTTP 403': {
    to: /\/send\/email\/identity$/,
    is: () => ({ code: '105006', data: null, message: '该邮箱不属于所选企业' }),
    status: 403,
  },
  'no word on agreements': { to: /\/brand_and_agreement\/check$/, is: () => ({}) },
  'no session for partners': { to: /\/oauth\/credit\/staging$/, is: refusal },
  'no unread count': { to: /\/getUnreadNum$/, is: nothing },
  'no membership': { to: /\/member\/current$/, is: () => ({ data: 0, message: '不是会员' }) },
  'a member without grades': { to: /\/member\/current$/, is: without('grades') },
  'no ways to earn points': { to: /\/auto\/points\/config$/, is: nothing },
})

oddAnswers('Odd answers about orders', {
  'made, but without a number': {
    to: /^POST .*\/(repair-orders|month-parking-orders|flexible-space-orders|req|invitation\/invite|temp-visit\/apply)$/,
    is: (body) => nothing(body) ?? { code: '000000' },
  },
  'a refused exchange': {
    to: /\/coupon-management-service\/v1\/order\//,
    is: () => ({ errcode: '700013', errorMessage: '该礼品已兑完' }),
  },
  'no calendar': { to: /\/calendar\/workdays$/, is: refusal },
})

export const oddAnswer: MiddlewareHandler = async (context, next) => {
  await next()
  const { req, res } = context
  const call = `${req.method} ${req.path}`
  for (const find of groups) {
    const odd = find()
    if (odd?.to.test(call) && res.ok) await putInPlace(context, odd.is, odd.status)
  }
}
