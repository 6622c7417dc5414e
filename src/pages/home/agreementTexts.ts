import type { Lang } from '@/lang'

interface AgreementTexts {
  greeting: string
  /** The sentence around the titles of the agreements and the link to guest mode. */
  sentence: [beforeTitles: string, beforeGuestMode: string, afterGuestMode: string]
  and: string
  guestMode: string
  promises: string[]
  aboutGuests: string[]
  farewell: string
}

/** Texts of the privacy reminder that aren't in the language packs. */
export const AGREEMENT_TEXTS: Record<Lang, AgreementTexts> = {
  zh: {
    greeting: '亲爱的用户，感谢您的信任与支持！',
    sentence: [
      '为了更好地保护您的权益，请您仔细阅读并理解我们最新更新的',
      '。若您点击“同意”，即表示您已阅读并同意前述条款及以下约定；若您选择仅浏览，可进入',
      '而无需注册/登录；若您不同意前述条款，可以直接选择退出。请您充分了解：',
    ],
    and: '和',
    guestMode: '游客模式',
    promises: [
      '在游客模式下，为保障服务安全，我们可能申请设备权限以收集设备标识信息（IMEI、Android ID、DEVICE_ID、IDFA、SIM 卡 IMSI、OAID）。',
      '我们会根据您使用的具体功能，收集所需的个人信息（基本身份信息、订单信息、设备信息）。',
      '位置以及隐私政策中列明的其他权限，仅在您明示授权后使用（位置信息用于帮助您选择商场、办公楼、服务式公寓或住宅）。各项权限均不会默认开启，您可以拒绝授权，也可以随时撤回。',
      '我们会采用先进的安全措施保护您的信息。',
      '您可以查询、更正、复制、删除您的个人信息，也可以注销账号。',
    ],
    aboutGuests: [
      '在游客模式下，我们仅依照法律要求，为应用及服务的安全运行收集必要的个人信息。',
      '为尽可能少地收集信息，【活动报名】、【积分兑换】等功能暂不可用；设备标识信息可能用于统计，启动数据和错误日志用于改进性能。',
      '游客模式仅供您浏览基本内容。',
      '注册或登录后，即退出游客模式。',
    ],
    farewell:
      '很遗憾我们将无法继续为您提供服务，您可点击“退出”退出APP。您仍然可以再次进入我们的APP进行授权。',
  },
  en: {
    greeting: 'Dear user, thank you for your trust and support!',
    sentence: [
      'To protect your rights, please read carefully our latest ',
      '. By tapping “Agree” you confirm that you have read and accept them and what follows. If you only want to look around, you can use ',
      ' without signing up or logging in. If you do not accept them, you can quit. Please note:',
    ],
    and: ' and ',
    guestMode: 'guest mode',
    promises: [
      'In guest mode we may ask for device permissions to collect device identifiers (IMEI, Android ID, DEVICE_ID, IDFA, IMSI of the SIM card, OAID).',
      'We collect personal information (basic identity, orders, device) only as far as the functions that you use need it.',
      'Your location and the other permissions listed in the privacy policy are used only when you have explicitly allowed it. Your location helps you to choose a mall, office tower, serviced apartment or residence. No permission is on by default, and you can refuse or withdraw each of them.',
      'Advanced security measures protect your information.',
      'You can look up, correct, copy and delete your information and close your account.',
    ],
    aboutGuests: [
      'In guest mode we collect personal information only as the law requires for the safe operation of the app and its services.',
      'To collect as little as possible, functions such as event registration and points redemption are not available. Device identifiers may be used for statistics; launch data and error logs help us to improve performance.',
      'Guest mode is for basic browsing.',
      'You leave guest mode when you sign up or log in.',
    ],
    farewell:
      'We are sorry that we can no longer serve you. Tap “Quit” to leave the app. You can come back and agree at any time.',
  },
}
