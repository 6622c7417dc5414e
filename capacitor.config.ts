import type { CapacitorConfig } from '@capacitor/cli'
import { partnerOrigins } from './build/safeRelease'
import { APP_PACKAGE, HOSTS, WECHAT } from './src/environment/settings'

/** For trying the app out: the address of a computer that serves it together with the sample world. */
const server = process.env.APP_SERVER

const GROUND = '#F8F8F8'

const config: CapacitorConfig = {
  appId: APP_PACKAGE.id,
  appName: 'VELMORA+',
  webDir: '.cache/phone',
  backgroundColor: GROUND,
  // The phone's log names an older one, and index.html tells the user.
  android: { minWebViewVersion: 111 },
  plugins: {
    PartnerApps: { weixinAppId: WECHAT.appId, weixinUniversalLink: WECHAT.universalLink },
    PartnerSite: { partners: partnerOrigins(HOSTS.prod) },
    StatusBar: { backgroundColor: GROUND, style: 'LIGHT' },
  },
  ...(server && { server: { url: server, cleartext: true } }),
}

export default config
