import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import manifest from '../package.json' with { type: 'json' }
import { TEST_DIRECT_DEBIT, TEST_TOOLS, WECHAT } from '../src/environment/settings.ts'

/*
 * Checks the projects that `npm run phone` prepares for Android Studio and Xcode, neither of which runs here.
 */

const read = (file: string) => readFileSync(file, 'utf8')
const all = (text: string, pattern: RegExp) =>
  [...text.matchAll(pattern)].map(([, found]) => found!).toSorted()

const folder = 'src/platform/phone'
const binding = readdirSync(folder)
  .map((file) => read(`${folder}/${file}`))
  .join('\n')
const plugins = all(binding, /from '((?:@(?:capacitor|capawesome|aparajita)|capacitor)[\w/-]+)'/g).filter(
  (name, index, names) => name !== '@capacitor/core' && name !== names[index - 1],
)

const java = 'android/app/src/main/java/com/velmora/plus'
const swift = 'ios/App/App'

test('both projects contain every plugin that the app uses', () => {
  const android = JSON.parse(read('android/app/src/main/assets/capacitor.plugins.json')) as { pkg: string }[]
  expect(android.map(({ pkg }) => pkg).toSorted()).toEqual(plugins)
  const pods = all(read('ios/App/Podfile'), /pod .+node_modules\/(.+)'/g)
  expect(pods.filter((name) => name !== '@capacitor/ios')).toEqual(plugins)
})

test.each(all(read('src/platform/phone/ownPlugins.ts'), /registerPlugin<\w+>\('(\w+)'\)/g))(
  "the app's own plugin %s exists for Android and for iOS",
  (name) => {
    const android = read(`${java}/${name}Plugin.java`)
    const iphone = read(`${swift}/${name}Plugin.swift`)
    expect(android).toContain(`@CapacitorPlugin(name = "${name}")`)
    expect(iphone).toContain(`jsName = "${name}"`)
    expect(read(`${java}/MainActivity.java`)).toContain(`registerPlugin(${name}Plugin.class)`)
    expect(read(`${swift}/MainViewController.swift`)).toContain(`registerPluginInstance(${name}Plugin())`)
    expect(read('ios/App/App.xcodeproj/project.pbxproj')).toContain(`${name}Plugin.swift in Sources`)

    const methods = all(android, /@PluginMethod\s+public void (\w+)/g)
    expect(all(iphone, /CAPPluginMethod\(name: "(\w+)"/g)).toEqual(methods)
    expect(all(iphone, /@objc func (\w+)\(_ call: CAPPluginCall/g)).toEqual(methods)
    const [used = ''] = new RegExp(`interface ${name}Plugin {.*?\n}`, 's').exec(binding) ?? []
    expect(all(used, /^ {2}(?!addListener)(\w+)\(/gm)).toEqual(methods)
  },
)

/** The permissions that each package needs. */
const PERMISSIONS: Record<string, { android?: string[]; ios?: string[] }> = {
  // Partner sites use the microphone.
  '@capacitor/core': { android: ['INTERNET', 'MODIFY_AUDIO_SETTINGS', 'RECORD_AUDIO'] },
  '@capacitor/network': { android: ['ACCESS_NETWORK_STATE'] },
  '@capacitor/geolocation': {
    android: ['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION'],
    // The App Store requires the first one, but the user is never asked for it.
    ios: ['LocationAlwaysAndWhenInUse', 'LocationWhenInUse'],
  },
  // Videos need the microphone.
  '@capacitor/camera': { android: ['CAMERA'], ios: ['Camera', 'Microphone', 'PhotoLibrary'] },
  '@capacitor-community/media': { ios: ['PhotoLibraryAdd'] },
  'com.alipay.sdk': { android: ['ACCESS_WIFI_STATE'] },
}

test('the projects request exactly the permissions that the app uses', () => {
  const needs = Object.values(PERMISSIONS)
  const asked = all(read('android/app/src/main/AndroidManifest.xml'), /android\.permission\.(\w+)/g)
  expect(asked).toEqual(needs.flatMap(({ android = [] }) => android).toSorted())

  const reasons = needs.flatMap(({ ios = [] }) => ios).toSorted()
  expect(all(read(`${swift}/Info.plist`), /NS(\w+)UsageDescription/g)).toEqual(reasons)
  expect(all(read(`${swift}/zh-Hans.lproj/InfoPlist.strings`), /NS(\w+)UsageDescription/g)).toEqual(reasons)
})

test('WeChat and Alipay can open an iPhone’s app again', () => {
  const links = all(
    read(`${swift}/Info.plist`),
    /<key>CFBundleURLSchemes<\/key>\s+<array>\s+<string>(.+)<\/string>/g,
  )
  const [alipay] = all(read(`${swift}/PartnerAppsPlugin.swift`), /alipayScheme = "(.+)"/g)
  expect(links).toEqual(['velmora', alipay, WECHAT.appId].toSorted())
  // Apple refuses others, such as names with an underscore.
  expect(links.filter((name) => !/^[a-z][a-z\d+.-]*$/i.test(name))).toEqual([])
})

/**
 * The reasons in the manifests of WeChat's and Alipay's libraries. Their code becomes part of the app, so the app must
 * give the same reasons.
 */
const LINKED = [
  ...['DiskSpace', 'SystemBootTime', 'UserDefaults'].map((name) => `NSPrivacyAccessedAPICategory${name}`),
  ...['7D9E.1', '35F9.1', 'CA92.1'],
]

test('the App Store is told why plugins and payment apps read protected data', () => {
  const entries = /<string>(NSPrivacy\w+|\w{4}\.\d)<\/string>/g
  const asked = plugins.flatMap((name) => all(read(`node_modules/${name}/README.md`), entries)).concat(LINKED)
  expect(all(read(`${swift}/PrivacyInfo.xcprivacy`), entries)).toEqual([...new Set(asked)].toSorted())
  expect(read('ios/App/App.xcodeproj/project.pbxproj')).toContain('PrivacyInfo.xcprivacy in Resources')
})

test('both projects have the version that the update check compares', () => {
  const gradle = read('android/app/build.gradle')
  const xcode = read('ios/App/App.xcodeproj/project.pbxproj')
  const [build] = all(gradle, /versionCode (\d+)/g)
  expect(all(gradle, /versionName "(.+)"/g)).toEqual([manifest.version])
  expect(new Set(all(xcode, /MARKETING_VERSION = (.+);/g))).toEqual(new Set([manifest.version]))
  expect(new Set(all(xcode, /CURRENT_PROJECT_VERSION = (.+);/g))).toEqual(new Set([build]))
  expect(read('vite.config.ts')).toContain(`BUILD_NUMBER = ${build}`)
})

test('the release contains no tools or accounts for testing', () => {
  const folder = 'android/app/src/main/assets/public/assets'
  const scripts = readdirSync(folder).filter((file) => file.endsWith('.js'))
  const release = scripts.map((file) => read(`${folder}/${file}`)).join('\n')
  expect(release).toContain(manifest.version)
  expect(release).not.toContain(TEST_DIRECT_DEBIT.merchantAccount)
  expect(release).not.toContain(TEST_TOOLS.visitorBuilding)
})
