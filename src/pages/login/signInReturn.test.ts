import { expect, test } from 'vitest'
import { afterGuestChoice, afterSignIn, querySmsPageNeeds, type CallerFields } from './signInReturn'

const params = '{"page":"list","query":"%7B%7D"}'

test.each<[caller: CallerFields, own: CallerFields, signedIn?: string, guest?: string]>([
  [
    { from: 'eventH5', url: '/a%3Fb', id: '7' },
    {},
    '/pages/webView/eventH5?format=&fromPage=SHARE&url=/a%3Fb&mallId=&groupId=&id=7&fun=&pageType=&channelId=',
    '/pages/webView/eventH5?format=&fromPage=SHARE&url=/a%3Fb&mallId=&groupId=&id=7&fun=&pageType=&channelId=',
  ],
  [
    { from: 'TParking', format: 'OFFICE', fromPage: 'home' },
    { from: 'TParking', format: 'OFFICE', fromPage: 'home' },
    '/pages/package-parkingFee/parkingFeeWebView?format=OFFICE&fromPage=home',
    '/pages/package-parkingFee/parkingFeeWebView?format=OFFICE&fromPage=home&loginCount=1',
  ],
  [
    { from: 'TParking', format: 'OFFICE' },
    {},
    '/pages/package-parkingFee/parkingFeeWebView',
    '/pages/package-parkingFee/parkingFeeWebView?format=OFFICE&fromPage=&loginCount=1',
  ],
  [
    { fromPage: 'feedbackH5', params },
    {},
    '/pages/webView/feedbackH5?page=list&query=%7B%7D',
    '/pages/webView/feedbackH5?page=list&query=%7B%7D',
  ],
  [
    { from: 'service', format: 'login' },
    { from: 'service', format: 'login' },
    undefined,
    '/pages/package-parking/webview',
  ],
  [{ from: 'specialOfferH5' }, {}, undefined, undefined],
  [{ fromPage: 'eventH5', params }, {}, undefined, undefined],
])('from %o', (caller, own, signedIn, guest) => {
  expect(afterSignIn(caller, own)?.address).toBe(signedIn)
  expect(afterGuestChoice(caller)?.address).toBe(guest)
})

test('the questionnaires open on top, whatever an earlier visit left behind', () => {
  const destination = { address: '/pages/webView/questionnaire?type=my', isPushed: true }
  expect(afterSignIn({}, { from: 'questionnaire' })).toEqual(destination)
  expect(afterGuestChoice({ from: 'questionnaire' })).toEqual(destination)
})

test('what the caller handed over must be readable', () => {
  expect(() => afterSignIn({ fromPage: 'leaseH5', params: '{"page' }, {})).toThrow()
})

test.each<[CallerFields, string]>([
  [{ from: 'parkingFeeWebView', format: 'qrcode', url: 'x' }, 'from=parkingFeeWebView&format=qrcode'],
  [{ from: 'parkingFeeWebView', format: 'OFFICE' }, ''],
  [{ from: 'service', format: 'login' }, 'from=service&format=login'],
  [{ from: 'TParking', format: 'OFFICE' }, 'from=TParking&format=OFFICE&fromPage='],
  [{ from: 'questionnaire', format: 'x' }, 'from=questionnaire'],
  [{ fromPage: 'leaseH5', params }, ''],
])('%o hands over "%s"', (caller, query) => {
  expect(querySmsPageNeeds(caller)).toBe(query)
})
