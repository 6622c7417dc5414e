/*
 * Texts about monthly parking cards. Each one has its own id in each language, and the sites of one project have their
 * own texts.
 */

const list = (items: string[]) => `<ol>${items.map((item) => `<li>${item}</li>`).join('')}</ol>`

const about = (fee: string) =>
  `<h3>什么是月泊卡？</h3><p>月泊卡是物业为租户及住户提供的按月停车服务，车辆在有效期内可停放于所在楼盘的停车场。</p>` +
  `<h3>申请流程</h3>${list([
    '填写月泊卡期限、车辆信息及使用人信息，并提交申请；',
    '授权人审核申请；',
    '审核通过后，由物业部门确认；',
    '物业部门确认后，请及时支付月泊费用。',
  ])}<h3>缴费方式</h3><p>${fee}</p>`

const aboutInEnglish =
  `<h3>What is a parking card?</h3><p>With it, tenants and residents can park in the parking lot of their project while the card is valid.</p>` +
  `<h3>How to apply</h3>${list([
    'Enter the period, the car and who drives it.',
    'The authorizer of your company or home reviews the application.',
    'Property management confirms it.',
    'Pay the fee, and the card is valid.',
  ])}<h3>Fees</h3><p>The fee for the whole period is paid in advance and is not refundable.</p>`

const application = list([
  '申请提交后由授权人审核，通过后将由物业部门确认；',
  '证件照片仅用于本次审核，审批完成后不做额外保存。',
])
/** For renewals, too. */
const change = list([
  '续租申请需在月泊卡有效期结束后一个自然月以内提交；',
  '变更后的车辆沿用原月泊卡的有效期；',
  '申请由授权人审核，通过后将由物业部门确认。',
])

export const parkingPolicies: Record<string, string> = {
  8: about('以预缴的形式一次性缴纳申请时段内的月泊费用，预缴费用不予退还。'),
  17: about('月泊卡按自然月计费，有效期止于月末。'),
  9: aboutInEnglish,
  10: application,
  16: application + '<p>本项目的月泊卡有效期止于月末。</p>',
  11: list([
    'The authorizer reviews your application, then property management confirms it.',
    'Photos of your papers serve this review only and are not kept.',
  ]),
  12: change,
  18: change + '<p>本项目的月泊卡有效期止于月末。</p>',
  13: list([
    'Please renew within one month after your card has ended.',
    'The authorizer reviews the renewal, then property management confirms it.',
  ]),
}
