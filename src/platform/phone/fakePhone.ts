/** The answers of the plugins' native parts, by "Plugin.method". If a function throws, the call rejects. */
export type Answers = Record<string, (options: never) => unknown>

export interface FakePhone {
  /** Sends an event to the app, as a plugin would. */
  tell(event: string, data?: unknown): void
}

/**
 * For tests: simulates the native part of a phone. It uses nothing from outside, so that a test can also run it in a
 * browser before the app starts.
 */
export function fakePhone(platform: 'android' | 'ios', answers: Answers = {}): FakePhone {
  const secrets = new Map<string, string>()
  const listeners: [event: string, listener: (data: unknown) => void][] = []
  const ignore = () => undefined
  const granted = () => ({ camera: 'granted', coarseLocation: 'granted' })
  const all: Answers = {
    'App.exitApp': ignore,
    'App.getLaunchUrl': ignore,
    'App.minimizeApp': ignore,
    'AppLauncher.openUrl': ignore,
    'AppShortcuts.set': ignore,
    'Camera.checkPermissions': granted,
    'Camera.getPhoto': ignore,
    'Camera.pickImages': ignore,
    'Camera.requestPermissions': granted,
    'CapacitorBarcodeScanner.scanBarcode': ignore,
    'FileViewer.openDocumentFromLocalPath': ignore,
    'Filesystem.appendFile': ignore,
    'Filesystem.deleteFile': ignore,
    'Filesystem.writeFile': ({ path }: { path: string }) => ({ uri: `file:///cache/${path}` }),
    'Geolocation.checkPermissions': granted,
    'Geolocation.clearWatch': ignore,
    'Geolocation.getCurrentPosition': ignore,
    'Geolocation.requestPermissions': granted,
    'Media.createAlbum': ignore,
    'Media.getAlbumsPath': () => ({ path: '/media' }),
    'Media.savePhoto': ignore,
    'NativeSettings.open': ignore,
    'Network.getStatus': () => ({ connected: true, connectionType: 'wifi' }),
    'PartnerApps.getInstalled': () => ({ weixin: false, alipay: false }),
    'PartnerApps.getLoginCode': ignore,
    'PartnerApps.launchMiniProgram': ignore,
    'PartnerApps.openCustomerServiceChat': ignore,
    'PartnerApps.payWithAlipay': ignore,
    'PartnerApps.payWithWeixin': ignore,
    'PartnerApps.share': ignore,
    'PartnerSite.open': ignore,
    'PartnerSite.show': ignore,
    'PartnerSite.close': ignore,
    'PartnerSite.closeAll': ignore,
    'ProxyCheck.isProxySet': () => ({ isSet: false }),
    'SecureStorage.getPrefixedKeys': () => ({ keys: [...secrets.keys()] }),
    'SecureStorage.internalGetItem': (item: Secret) => ({ data: secrets.get(item.prefixedKey) ?? null }),
    'SecureStorage.internalSetItem': (item: Secret) => void secrets.set(item.prefixedKey, item.data),
    'SecureStorage.internalRemoveItem': (item: Secret) => ({ success: secrets.delete(item.prefixedKey) }),
    'SecureStorage.clearItemsWithPrefix': () => secrets.clear(),
    'Services.ask': ignore,
    'Share.share': ignore,
    'StatusBar.setBackgroundColor': ignore,
    'StatusBar.setOverlaysWebView': ignore,
    'StatusBar.setStyle': ignore,
    ...answers,
  }
  interface Secret {
    prefixedKey: string
    data: string
  }

  const names = new Set(Object.keys(all).map((call) => call.split('.')[0]!))
  const headers = [...names].map((name) => ({
    name,
    methods: [
      { name: 'addListener', rtype: 'callback' },
      { name: 'removeListener', rtype: 'callback' },
      ...Object.keys(all)
        .filter((call) => call.startsWith(`${name}.`))
        .map((call) => ({ name: call.slice(name.length + 1), rtype: 'promise' })),
    ],
  }))
  const phone = globalThis as { Capacitor?: object; androidBridge?: object; webkit?: object }
  phone.androidBridge = platform === 'android' ? {} : undefined
  phone.webkit = platform === 'ios' ? { messageHandlers: { bridge: {} } } : undefined
  // Changes the existing object, because modules that are already loaded use it.
  Object.assign((phone.Capacitor ??= {}), {
    PluginHeaders: headers,
    nativePromise: async (plugin: string, method: string, options: unknown) =>
      all[`${plugin}.${method}`]!(options as never),
    async nativeCallback(
      plugin: string,
      method: string,
      { eventName }: { eventName: string },
      listener: (data: unknown) => void,
    ) {
      if (method === 'addListener') listeners.push([`${plugin}.${eventName}`, listener])
    },
  })
  return {
    tell(event, data) {
      for (const [name, listener] of listeners) if (name === event) listener(data)
    },
  }
}
