/** What a deployment sets for the links of the account tab. */

/** Asks users how they like the app. */
export const SURVEY_ADDRESS = new URL('/partners/questionnaires/app', location.origin).href

export const CUSTOMER_SERVICE = {
  /** Leads to a chat when the id of a customer-service account follows. */
  address: 'https://work.weixin.qq.com/kfid/',
  /** The company's id at WeChat. */
  corpId: 'ww_velmora',
}
