// @ts-check
/** Pictures that phones show outside the app, by their path in the project: app icons, start screen, shortcuts. */
import { mark } from './brand.js'
import { at, rect } from './draw.js'
import { MAIN, WHITE } from './palette.js'
import { disc, glyph, zoom } from './shapes.js'
import { fill, svg } from './svg.js'
import { flat } from './tones.js'

const RESOURCES = 'android/app/src/main/res'
const ASSETS = 'ios/App/App/Assets.xcassets'

/** @type {Record<string, { svg: string, width: number, height: number }>} */
export const phonePictures = {
  [`${RESOURCES}/drawable-nodpi/shortcut_qrcode.png`]: {
    svg: svg(
      256,
      256,
      fill(disc(128, 128, 128), '#f4f5f8'),
      fill(zoom(glyph('qr-code'), 0.66), MAIN.office_building),
    ),
    width: 192,
    height: 192,
  },
  [`${ASSETS}/shortcut-qrcode.imageset/shortcut-qrcode.png`]: {
    svg: flat(glyph('qr-code'), '#000000', 1.1),
    width: 105,
    height: 105,
  },
  [`${ASSETS}/Splash.imageset/splash.png`]: { svg: svg(100, 90, mark()), width: 300, height: 270 },
}

export const IPHONE_ICON = `${ASSETS}/AppIcon.appiconset/AppIcon-512@2x.png`
export const iphoneIcon = svg(100, 100, rect(0, 0, 100, 100, 0, WHITE), at(21, 23.9, 0.58, mark()))

export const ANDROID_ICON = `${RESOURCES}/drawable/ic_launcher_foreground.xml`
/** A vector drawing in Android's own format. Phones cut it into a circle or another shape, so it has wide margins. */
export const androidIcon = `<?xml version="1.0" encoding="utf-8"?>
<vector xmlns:android="http://schemas.android.com/apk/res/android"
    android:width="108dp"
    android:height="108dp"
    android:viewportWidth="108"
    android:viewportHeight="108">
    <group android:scaleX="0.44" android:scaleY="0.44" android:translateX="32" android:translateY="34.2">
        ${mark().replaceAll('><', '>\n        <').replaceAll(' fill=', ' android:fillColor=').replaceAll(' d=', ' android:pathData=')}
    </group>
</vector>
`
