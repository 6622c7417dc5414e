// @ts-check
/** The icons on the static-content host and those in `src/static/icons`, by path without extension. */
import { logo, logoPicture, zephraName } from './brand.js'
import { bottle, can, carton, letterP, yuanSign, zhi } from './marks.js'
import { ALIPAY, DONE, FAILED, GREY, INK, MAIN, PALE, WAITING, WECHAT, WHITE } from './palette.js'
import { cut, disc, glyph, layers, line, unite, zoom } from './shapes.js'
import { fill } from './svg.js'
import { flat, onDisc, onTint, picture, toned } from './tones.js'

/** "中" and "EN" in a ring, for the language switch. */
const ring = line('M24,128 a104,104 0 1 1 208,0 a104,104 0 1 1 -208,0Z', 14)
/**
 * These are shapes without a colour, because the same two are painted in many: `general` makes
 * three pictures of each, `signs` passes them on for the colour of a format, and the flagship
 * icons use them in `INK`. The letters are centred in the ring, whose middle is 128,128: "EN"
 * spans x = 82 to 174, and the box of "中" spans 84 to 172. Whoever moves a stroke should keep
 * these sums at 256.
 */
const languages = {
  zh: unite(ring, line('M128,72 V188 M84,98 H172 V146 H84Z', 15)),
  en: unite(ring, line('M116,98 H82 V158 H116 M82,128 H110 M136,158 V98 L174,158 V98', 15)),
}

/**
 * Spans 16 to 240 on the grid of 256, so it's centred, with a margin of 16 on each side. The
 * corners have a radius of 48: the straight edges run from 64 to 192, and the arcs cover the rest.
 */
const roundedSquare =
  'M64,16H192A48,48 0 0 1 240,64V192A48,48 0 0 1 192,240H64A48,48 0 0 1 16,192V64A48,48 0 0 1 64,16Z'
/**
 * The sign is cut out of the square instead of painted on it, so the ground shows through and one
 * colour is enough. It's kept as a shape because `alipay_withholding` cuts it once more: a disc of
 * radius 68 is taken out of the corner, and an orange one of radius 56 is put there, which leaves
 * a gap of 12 around the badge. The arrows on the badge are 64 wide at a scale of .25, so from 164
 * they are centred on 196, like the disc.
 */
const alipay = cut(roundedSquare, zoom(zhi, 1.35))

/** @type {Record<string, string>} */
const payments = {
  alipay: flat(alipay, ALIPAY, 1),
  'alipay-fill': flat(cut(disc(128, 128, 116), zoom(zhi, 1.15)), ALIPAY, 1),
  'alipay-round': flat(unite(ring, zoom(zhi, 1.1)), ALIPAY, 1.05),
  alipay_withholding: picture(
    fill(cut(alipay, disc(196, 196, 68)), ALIPAY),
    fill(disc(196, 196, 56), '#ff8f1f'),
    `<g transform="translate(164 164) scale(.25)">${fill(glyph('repeat', 'bold'), WHITE)}</g>`,
  ),
  wechatpay: flat(glyph('wechat-logo', 'fill'), WECHAT),
  'weixin-white': flat(glyph('wechat-logo', 'fill'), WHITE),
}

/** @type {Record<string, string>} */
const common = {
  'bill-no': flat(glyph('receipt'), GREY),
  bus_end: toned('bus', PALE),
  close: flat(glyph('x'), INK),
  'fee-white': flat(yuanSign, WHITE),
  fee: flat(yuanSign, GREY),
  'identity-authentication': flat(glyph('seal-check', 'fill'), DONE),
  identity: flat(glyph('identification-card'), GREY),
  'logo-bottom': logoPicture(logo('#b4bac6', '#b4bac6')),
  maintain: toned('wrench', WAITING),
  'message-all': flat(glyph('envelope-simple-open'), GREY),
  new: picture(
    fill(
      'M8,96A40,40 0 0 1 48,56H208A40,40 0 0 1 248,96V160A40,40 0 0 1 208,200H48A40,40 0 0 1 8,160Z',
      '#e5493a',
    ),
    fill(
      line(
        'M44,156 V100 L84,156 V100 M140,100 H110 V156 H140 M110,128 H134 M160,100 L174,156 L190,108 L206,156 L220,100',
        13,
      ),
      WHITE,
    ),
  ),
  parking_close: onDisc(glyph('x', 'bold'), '#4b4f58', 0.6),
  parking_info: flat(glyph('question'), PALE),
  'phone-space': onDisc(glyph('phone', 'fill'), MAIN.office_building),
  'popup-close': flat(glyph('x-circle'), PALE),
  'right-up-arrow': flat(glyph('arrow-up-right'), GREY),
  'robot-integral-white': flat(glyph('robot'), WHITE),
  'robot-recovery-points': toned('robot', DONE),
  'telephone-gray': flat(glyph('phone'), GREY),
  telephone: flat(glyph('phone'), MAIN.office_building),
}

/** @type {Record<string, string>} */
const access = {
  'daohang-1': flat(glyph('navigation-arrow'), MAIN.office_building),
  'daohang-2': flat(glyph('navigation-arrow'), MAIN.residence),
  'dianhua-1': flat(glyph('phone'), MAIN.office_building),
  'dianhua-2': flat(glyph('phone'), MAIN.residence),
  iphonenumber: flat(glyph('device-mobile'), GREY),
  message: flat(glyph('chat-circle-dots'), GREY),
  people: flat(glyph('user'), GREY),
  time: flat(glyph('clock'), GREY),
}

/** Colours of the bins, for the kinds of waste. */
const WET = '#8a6a3f'
/**
 * Used for one bin only, while `WET` also colours the coffee grounds.
 */
const DRY = '#5c6670'
/**
 * Shared by six bins, from glass to woven fabric, so their icons alone tell them apart. `can`,
 * `bottle` and `carton` are shapes from `marks.js`, and `onTint` takes them in the same place as
 * the name of an icon.
 */
const RECYCLABLE = '#2f7fc4'
/**
 * The icon `wrong` in `localIcons` has the same red, but written out there, so a change here
 * doesn't reach it.
 */
const HAZARDOUS = '#d0483e'
/** @type {Record<string, string>} */
const garbage = {
  coffeeGrounds: onTint('coffee-bean', WET),
  dangerous: onTint('battery-warning-vertical', HAZARDOUS),
  dry: onTint('toilet-paper', DRY),
  glass: onTint('wine', RECYCLABLE),
  left: flat(glyph('caret-left'), GREY),
  metal: onTint(can, RECYCLABLE),
  paper: onTint('newspaper', RECYCLABLE),
  plastic: onTint(bottle, RECYCLABLE),
  right: flat(glyph('caret-right'), GREY),
  tetraPak: onTint(carton, RECYCLABLE),
  wet: onTint('carrot', WET),
  wovenFabric: onTint('t-shirt', RECYCLABLE),
}

/** @type {Record<string, string>} */
const general = {
  canceled: toned('x-circle', PALE),
  'category-other': onTint('dots-three-circle', '#7a7f8c'),
  completed: toned('check-circle', DONE),
  pending: toned('clock', WAITING),
  日常专项维修资金: onTint('hammer', '#b3742c'),
  水费: onTint('drop', '#2f8fd0'),
  电费: onTint('lightning', '#e0a11b'),
  管理费: onTint('buildings', '#5b6fb5'),
  'header-toggle-office': toned('caret-circle-double-down', MAIN.office_building),
  'header-toggle-apartment': toned('caret-circle-double-down', MAIN.apartment),
  ...Object.fromEntries(
    Object.entries(languages).flatMap(([language, shape]) => [
      [`${language}-text`, flat(shape, INK)],
      [`${language}-text-zephra`, flat(shape, MAIN.zephra)],
      [`${language}-text-vorn`, flat(shape, WHITE)],
    ]),
  ),
}

/** Icons of features. Each format has them in its own colour. */
const services = {
  activity: 'confetti',
  anno: 'megaphone-simple',
  announcement: 'megaphone',
  bill: 'receipt',
  'bill-lastest': 'scroll',
  'bill-payment': 'wallet',
  bus: 'bus',
  card: 'identification-badge',
  discount: 'seal-percent',
  environment: 'potted-plant',
  evir: 'wind',
  garbage: 'trash',
  guide: 'book-open-text',
  invitation: 'user-plus',
  leaf: 'leaf',
  'mbtr-invitation': 'address-book',
  message: 'chat-circle-dots',
  notify: 'bell-ringing',
  parking: 'garage',
  'parking-approval': 'stamp',
  parkingFee: 'car-simple',
  record: 'clipboard-text',
  repair: 'wrench',
  repairs: 'wrench',
  'repair-2': 'toolbox',
  'residence-manage': 'users-three',
  robot: 'robot',
  'robot-recovery': 'recycle',
  shangdian: 'storefront',
  space: 'office-chair',
  'veri-face': 'scan-smiley',
  'access-finished': 'door-open',
  'person-default': 'user-circle',
}

/** Small icons beside texts, in one colour. */
const signs = {
  'lang-switch': glyph('translate'),
  more: glyph('dots-three'),
  more_icon: glyph('dots-three'),
  'nav-circle': glyph('compass'),
  rating: glyph('star'),
  'rating-s': glyph('star', 'fill'),
  refresh: glyph('arrows-clockwise'),
  share: glyph('share-network'),
  telephone: glyph('phone'),
  up: glyph('caret-up'),
  'zh-text': languages.zh,
  'en-text': languages.en,
}

/**
 * @param {string} folder
 * @param {string} color
 * @param {string} names
 */
const formatIcons = (folder, color, names) =>
  Object.fromEntries(names.split(' ').map((name) => [`${folder}/${name}`, formatIcon(name, color)]))

/**
 * @param {string} name
 * @param {string} color
 */
function formatIcon(name, color) {
  // `formatIcons` calls this for each name in its list, once for each format that lists it. The
  // names with a drawing of their own are handled first, since they are in neither `signs` nor
  // `services` and the lookups below wouldn't find them.
  if (name === 'approve-pass') return flat(glyph('check-circle', 'fill'), color)
  // Ignores `color`: a rejection has the colour of a failure in each format, while `approve-pass`
  // above takes the colour of the format.
  if (name === 'approve-reject') return flat(glyph('x-circle', 'fill'), FAILED)
  // Not to be confused with `telephone`, which is in `signs` and becomes the bare handset. This
  // one sits on a disc in the colour of the format.
  if (name === 'telephone-circle') return onDisc(glyph('phone', 'fill'), color)
  // The values in `signs` are finished shapes and can go straight to `flat`, unlike those in
  // `services`, which are names of icons. No name is in both today; one that was would be drawn as
  // a sign, because this test comes first. The cast is needed because `in` doesn't narrow the type
  // of a string.
  if (name in signs) return flat(signs[/** @type {keyof typeof signs} */ (name)], color)
  // Whatever is left has to be a key of `services`. The cast hides a wrong name from the type
  // check, and the lookup would then hand `undefined` to `toned`. So a new name must be added to
  // `signs` or `services` before it goes into a list, and the names in a list must be separated by
  // exactly one space, since a second space would produce an empty name.
  return toned(services[/** @type {keyof typeof services} */ (name)], color)
}

/** The flagship project has icons of its own: dark lines on a brass colour. */
const SLATE = '#2f3a4d'
/**
 * The second tone, given to `toned` as a third argument that the icons of the formats leave out.
 * In the picture with the tag, it fills the first layer of the seal and `SLATE` the second.
 */
const BRASS = '#e8d2ad'
/**
 * Maps the name of a picture to the name of its icon. All of them get the same two tones in
 * `flagshipIcons`, and the folder `mbtr-model` is put in front in `hostIcons`. The keys become
 * paths as they stand, so the dot at the end of `residence-manage.` is part of the path. Some
 * names, such as `robot` and `leaf`, are in `services` too, but the two records are separate: a
 * change there doesn't reach the flagship icons.
 */
const flagship = {
  office: 'building-office',
  parkingFeeWebView: 'car-simple',
  mbtrAccess: 'user-plus',
  mbtrHousehold: 'users-three',
  mbtrMember: 'crown-simple',
  mbtrParkApproval: 'stamp',
  mbtrParkPay: 'car-profile',
  mbtrParkPayMore: 'garage',
  mbtrPropertyPay: 'wallet',
  mbtrRepair: 'wrench',
  mbtrService: 'call-bell',
  mbtrSpace: 'office-chair',
  'residence-manage.': 'users-three',
  residence: 'house-line',
  robot: 'robot',
  'veri-face': 'scan-smiley',
  leaf: 'leaf',
  'anno-mbtr': 'megaphone-simple',
  gonggao: 'speaker-high',
  qrcode: 'qr-code',
}
/**
 * Taken apart into layers because the picture with the tag combines them with a badge, while the
 * one without it can leave both tones to `toned`. The order matters: layer 0 is painted first, in
 * brass, and layer 1 over it. The badge is a disc of radius 36 around 208,52, so it ends at x =
 * 244 and y = 16, inside the grid of 256. Its "N" runs from 196 to 220 and from 38 to 66, which
 * centres it on the disc.
 */
const promotion = layers('seal-percent', 'duotone')
/** @type {Record<string, string>} */
const flagshipIcons = {
  ...Object.fromEntries(Object.entries(flagship).map(([name, icon]) => [name, toned(icon, SLATE, BRASS)])),
  mbtrMember000: toned('crown-simple', '#000000', '#dddddd'),
  mbtrMember888: toned('crown-simple', '#888888', '#eeeeee'),
  'Merchant-promotion-without-new-tag': toned('seal-percent', SLATE, BRASS),
  'Merchant-promotion-with-new-tag': picture(
    fill(promotion[0] ?? '', BRASS),
    fill(promotion[1] ?? '', SLATE),
    fill(disc(208, 52, 36), '#e5493a'),
    fill(line('M196,66 V38 L220,66 V38', 10), WHITE),
  ),
  en: flat(languages.en, INK),
  zh: flat(languages.zh, INK),
  'language-switch-mbtr': flat(glyph('translate'), SLATE),
  qiehuan: flat(glyph('arrows-left-right'), WHITE),
  toapartment: flat(glyph('building-apartment'), WHITE),
  tomall: flat(glyph('storefront'), WHITE),
}

/**
 * Changes the keys only: `time` in `access` becomes `access/time`, with the same picture. The
 * folder keeps equal names apart when `hostIcons` spreads the groups, where a later key would
 * replace an equal earlier one. `payments` and `common` are spread without a folder, so their
 * names must differ from each other. `formatIcons` adds its folder itself, as it also makes the
 * pictures: `en-text` is in `INK` under `general`, and in the colour of the format under
 * `general/residence`.
 */
const inFolder = (/** @type {string} */ folder, /** @type {Record<string, string>} */ icons) =>
  Object.fromEntries(Object.entries(icons).map(([name, icon]) => [`${folder}/${name}`, icon]))

/** @type {Record<string, string>} */
export const hostIcons = {
  ...payments,
  ...common,
  ...inFolder('access', access),
  ...inFolder('garbage', garbage),
  ...inFolder('general', general),
  'general/apartment/message': toned('chat-circle-dots', MAIN.apartment),
  ...formatIcons(
    'general/business',
    MAIN.retail,
    'activity anno approve-pass approve-reject discount leaf more parking shangdian telephone up',
  ),
  ...formatIcons(
    'general/office_building',
    MAIN.office_building,
    'activity anno approve-pass approve-reject bill-payment bill bus en-text environment evir garbage invitation lang-switch leaf message more_icon nav-circle notify parkingFee person-default mbtr-invitation rating-s rating record refresh repair-2 repairs robot-recovery robot share space telephone-circle telephone up veri-face zh-text',
  ),
  ...formatIcons(
    'general/residence',
    MAIN.residence,
    'access-finished activity anno announcement approve-pass approve-reject bill-lastest bill-payment bill card en-text evir guide invitation lang-switch leaf message more nav-circle notify parking-approval parking person-default mbtr-invitation rating-s rating refresh repair residence-manage telephone-circle telephone up veri-face zh-text',
  ),
  'invoice/apartment/right-caramel': flat(glyph('caret-right'), MAIN.apartment),
  'invoice/office_building/right-caramel': flat(glyph('caret-right'), MAIN.office_building),
  'invoice/residence/right-caramel': flat(glyph('caret-right'), MAIN.residence),
  'personal-detail/account': flat(glyph('user'), GREY),
  'personal-detail/help': flat(glyph('info'), PALE),
  'personal-detail/password': flat(glyph('lock-simple'), GREY),
  'property-payment/selected': flat(glyph('check-circle', 'fill'), MAIN.residence),
  'property-payment/selected-gray': flat(glyph('check-circle', 'fill'), '#cccccc'),
  'property-payment/un-selected': flat(glyph('circle'), '#bbbbbb'),
  ...inFolder('mbtr-model', flagshipIcons),
  'zephra/header': zephraName(MAIN.zephra),
  'zephra/list_end': zephraName('#c4c6cb'),
}

/** @type {Record<string, string>} */
export const localIcons = {
  about: flat(glyph('info'), INK),
  'address-white': flat(glyph('map-pin'), WHITE),
  address: flat(glyph('map-pin'), GREY),
  'approve-pass-white': flat(glyph('check-circle'), WHITE),
  'arrow-down-gray': flat(glyph('caret-down'), PALE),
  'arrow-up-blue': flat(glyph('caret-up'), MAIN.office_building),
  avatar: toned('user-circle', PALE),
  'back-black': flat(glyph('caret-left'), INK),
  'back-white': flat(glyph('caret-left'), WHITE),
  backspace: flat(glyph('backspace'), INK),
  camera: flat(glyph('camera'), GREY),
  cancel: flat(glyph('x-circle'), GREY),
  'checkbox-square-checked': flat(glyph('check-square', 'fill'), INK),
  'checkbox-square-unchecked': flat(glyph('square'), PALE),
  click: flat(glyph('radio-button', 'fill'), INK),
  'clock-white': flat(glyph('clock'), WHITE),
  clock: flat(glyph('clock'), GREY),
  'close-white': flat(glyph('x'), WHITE),
  // A little smaller than `close` in `common`. A build would merge two equal files into one, in either folder.
  close: flat(glyph('x'), INK, 1.05),
  'del-image': picture(
    fill(disc(128, 128, 112), '#1f2329', 0.72),
    fill(zoom(glyph('x', 'bold'), 0.6), WHITE),
  ),
  delete: flat(glyph('trash'), GREY),
  down: flat(glyph('caret-down'), GREY),
  'home-black': flat(glyph('house'), INK),
  'home-white': flat(glyph('house'), WHITE),
  icon_address: flat(glyph('map-trifold'), GREY),
  information: flat(glyph('info'), GREY),
  'language-switch': flat(glyph('translate'), INK),
  lbsChange: flat(glyph('arrows-left-right'), WHITE),
  'list-forward': flat(glyph('caret-right'), PALE),
  'location-recent': flat(glyph('clock-counter-clockwise'), PALE),
  location: flat(glyph('map-pin'), INK),
  logout: flat(glyph('sign-out'), INK),
  money: flat(yuanSign, GREY),
  more: flat(glyph('dots-three'), GREY),
  'nav-circle': flat(glyph('compass'), GREY),
  'non-click': flat(glyph('circle'), PALE),
  order: flat(glyph('clipboard-text'), GREY),
  other: flat(glyph('dots-three-circle'), GREY),
  parking_login: onDisc(zoom(letterP, 1.5), MAIN.parking, 1),
  pen: flat(glyph('pencil-simple'), GREY),
  people: flat(glyph('users'), GREY),
  'person-arrow': flat(glyph('user-switch'), GREY),
  phone: flat(glyph('phone'), GREY),
  pic: picture(
    '<rect x="4" y="4" width="248" height="248" rx="20" fill="#f5f6f9" stroke="#c9cdd6" stroke-width="4" stroke-dasharray="14 10"/>',
    fill(zoom(glyph('camera-plus', 'light'), 0.5), '#8b919e'),
  ),
  'plus-white': flat(glyph('plus'), WHITE),
  price: flat(glyph('tag'), GREY),
  projector: flat(glyph('projector-screen'), GREY),
  qiehuan: flat(glyph('arrows-left-right'), INK),
  question: flat(glyph('question'), PALE),
  'rating-empty': flat(glyph('star'), '#c8ccd4'),
  'rating-full': flat(glyph('star', 'fill'), '#f2ab27'),
  retry: flat(glyph('arrow-clockwise'), GREY),
  'right-arrow': flat(glyph('arrow-right'), GREY),
  right: onDisc(glyph('check', 'bold'), DONE),
  'rolling-grey': flat(glyph('circle-notch'), PALE),
  rolling: flat(glyph('circle-notch'), INK),
  'round-right-arrow': flat(glyph('caret-circle-right'), GREY),
  search: flat(glyph('magnifying-glass'), PALE),
  'select-language': flat(glyph('check'), INK),
  sofa: flat(glyph('couch'), GREY),
  talk: flat(glyph('microphone-stage'), GREY),
  'telephone-circle': onDisc(glyph('phone', 'fill'), MAIN.office_building),
  'time-white': flat(glyph('timer'), WHITE),
  time: flat(glyph('timer'), GREY),
  tv: flat(glyph('television-simple'), GREY),
  'up-white': flat(glyph('caret-up'), WHITE),
  up: flat(glyph('caret-up'), GREY),
  video: flat(glyph('video-camera'), GREY),
  'voice-box': flat(glyph('speaker-hifi'), GREY),
  warn: flat(glyph('warning'), WAITING),
  wifi: flat(glyph('wifi-high'), GREY),
  wrong: onDisc(glyph('x', 'bold'), '#d0483e'),
}
