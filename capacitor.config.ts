import type { CapacitorConfig } from '@capacitor/cli'
import { APP_PACKAGE, WECHAT } from './src/environment/settings'

/** For trying the app out: the address of a computer that serves it together with the sample world. */
const server = process.env.APP_SERVER

const config: CapacitorConfig = {
  appId: APP_PACKAGE.id,
  appName: 'VELMORA+',
  webDir: '.cache/phone',
  backgroundColor: '#F8F8F8',
  plugins: { PartnerApps: { weixinAppId: WECHAT.appId } },
  ...(server && { server: { url: server, cleartext: true } }),
}

export default config
