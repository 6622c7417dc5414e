import { beforeEach, expect, expectTypeOf, test, vi } from 'vitest'
import { isCancelled } from '../cancelled'
// Loads the whole page stack: on a busy machine, the first load takes longer than a test may.
import '../messages'
import { fakePhone, type Answers } from './fakePhone'

vi.mock('../webFetch', () => import('./webFetch'))
vi.mock('../permissions', () => import('./permissions'))

beforeEach(() => {
  vi.resetModules()
  localStorage.clear()
  sessionStorage.clear()
})

const fail = (message: string, code?: string) => () => {
  throw Object.assign(new Error(message), { code })
}

test("each phone module has all exports of the browser's (checked by the compiler)", () => {
  expectTypeOf<typeof import('./appLife')>().toExtend<typeof import('../appLife')>()
  expectTypeOf<typeof import('./chooser')>().toExtend<typeof import('../chooser')>()
  expectTypeOf<typeof import('./devicePanel')>().toExtend<typeof import('../devicePanel')>()
  expectTypeOf<typeof import('./files')>().toExtend<typeof import('../files')>()
  expectTypeOf<typeof import('./network')>().toExtend<typeof import('../network')>()
  expectTypeOf<typeof import('./payment')>().toExtend<typeof import('../payment')>()
  expectTypeOf<typeof import('./permissions')>().toExtend<typeof import('../permissions')>()
  expectTypeOf<typeof import('./position')>().toExtend<typeof import('../position')>()
  expectTypeOf<typeof import('./runtime')>().toExtend<typeof import('../runtime')>()
  expectTypeOf<typeof import('./scanner')>().toExtend<typeof import('../scanner')>()
  expectTypeOf<typeof import('./screen')>().toExtend<typeof import('../screen')>()
  expectTypeOf<typeof import('./secureStorage')>().toExtend<typeof import('../secureStorage')>()
  expectTypeOf<typeof import('./shortcuts')>().toExtend<typeof import('../shortcuts')>()
  expectTypeOf<typeof import('./system')>().toExtend<typeof import('../system')>()
  expectTypeOf<typeof import('./systemSettings')>().toExtend<typeof import('../systemSettings')>()
  expectTypeOf<typeof import('./wechat')>().toExtend<typeof import('../wechat')>()
})

const path = 'blob:x#/a.pdf'

test.each<[string, Answers, () => Promise<unknown>]>([
  [
    'requestPayment:fail cancel -2',
    { 'PartnerApps.payWithWeixin': fail('cancel -2') },
    async () => (await import('./payment')).payWithWeixin({ partnerid: '1' } as never),
  ],
  [
    'requestPayment:fail not for apps',
    {},
    async () => (await import('./payment')).payWithWeixin({ package: 'prepay_id=1' } as never),
  ],
  [
    'getLocation:fail permission denied',
    { 'Geolocation.getCurrentPosition': fail('', 'OS-PLUG-GLOC-0003') },
    async () => (await import('./position')).getPosition(),
  ],
  [
    'scanCode:fail cancel',
    {
      'Camera.checkPermissions': () => ({ camera: 'granted' }),
      'CapacitorBarcodeScanner.scanBarcode': fail('Couldn’t scan because the process was cancelled.'),
    },
    async () => (await import('./scanner')).scanCode(),
  ],
  [
    'chooseImage:fail cancel',
    { 'Camera.pickImages': fail('User cancelled photos app') },
    async () => (await import('./chooser')).choosePictures({ source: 'album' }),
  ],
  [
    'openDocument:fail no app',
    {
      'Filesystem.writeFile': () => ({ uri: 'file:///a.pdf' }),
      'FileViewer.openDocumentFromLocalPath': fail('no app'),
    },
    async () => {
      vi.stubGlobal('fetch', async () => new Response('%PDF'))
      await (await import('./files')).openDocument(path).finally(() => vi.unstubAllGlobals())
    },
  ],
])('a refusal of the phone is reported as "%s"', async (words, answers, ask) => {
  fakePhone('android', answers)
  await expect(ask()).rejects.toThrow(words)
})

test('if the user leaves WeChat without an answer, the app soon stops waiting', async () => {
  vi.useFakeTimers()
  fakePhone('ios', { 'PartnerApps.getLoginCode': () => new Promise(() => {}) })
  const { getLoginCode } = await import('./wechat')
  const end = vi.fn()
  getLoginCode().catch(end)
  await vi.advanceTimersByTimeAsync(0)
  const turn = (isHidden: boolean) => {
    vi.spyOn(document, 'hidden', 'get').mockReturnValue(isHidden)
    document.dispatchEvent(new Event('visibilitychange'))
  }
  turn(true)
  await vi.advanceTimersByTimeAsync(60_000)
  turn(false)
  await vi.advanceTimersByTimeAsync(1000)
  expect(end).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1000)
  vi.useRealTimers()
  expect(end).toHaveBeenCalledWith(new Error('login:fail cancel'))
})

test('an iPhone that couldn’t find its position can find it the next time', async () => {
  const coords = { latitude: 31.2, longitude: 121.5 }
  let isFound = false
  let isListening = true
  fakePhone('ios', {
    'Geolocation.getCurrentPosition': () => {
      if (!isListening) return new Promise(() => {})
      if (isFound) return { coords }
      isListening = false
      throw Object.assign(new Error(), { code: 'OS-PLUG-GLOC-0002' })
    },
    'Geolocation.clearWatch': () => void (isListening = true),
  })
  const { getPosition } = await import('./position')
  await expect(getPosition()).rejects.toThrow('no location providers')
  isFound = true
  expect(await getPosition()).toEqual(coords)
})

test.each<['android' | 'ios', string, string, number]>([
  ['android', 'granted', '', 1],
  ['android', 'denied', '', -1],
  ['android', 'prompt', 'granted', 1],
  ['android', 'prompt', 'prompt-with-rationale', 0],
  ['android', 'prompt-with-rationale', 'denied', -1],
  ['ios', 'granted', '', 1],
  // iPhones ask when the camera opens.
  ['ios', 'prompt', 'granted', -1],
])(
  'on %s, the camera permission "%s" (after the question: "%s") is returned as %i',
  async (platform, state, answer, expected) => {
    const { toasts } = await import('../messages')
    const reasons: string[] = []
    fakePhone(platform, {
      'Camera.checkPermissions': () => ({ camera: state }),
      'Camera.requestPermissions': () => {
        reasons.push(...toasts.value.map(({ text }) => text))
        return { camera: answer }
      },
    })
    const { requestPermission } = await import('./permissions')
    expect(await requestPermission('CAMERA')).toBe(expected)
    const isAsked = platform === 'android' && state.startsWith('prompt')
    expect(reasons).toEqual(isAsked ? ['用于扫码和拍摄照片'] : [])
    expect(toasts.value).toEqual([])
  },
)

test.each<[state: string, calls: string[]]>([
  ['granted', ['opened']],
  ['denied', ['explained', 'cancelled']],
  ['prompt-with-rationale', ['cancelled']],
])('with the camera permission "%s", scanning or taking a photo leads to: %s', async (state, expected) => {
  const seen: string[] = []
  const permission = () => ({ camera: state })
  const open = () => void seen.push('opened')
  fakePhone('android', {
    'Camera.checkPermissions': permission,
    'Camera.requestPermissions': permission,
    'Camera.getPhoto': () => (open(), {}),
    'CapacitorBarcodeScanner.scanBarcode': () => (open(), {}),
  })
  const { onRefused } = await import('./permissions')
  onRefused(async () => void seen.push('explained'))
  const { choosePictures } = await import('./chooser')
  const { scanCode } = await import('./scanner')
  const noteCancelled = (failure: unknown) => void (isCancelled(failure) && seen.push('cancelled'))
  await choosePictures({ source: 'camera' }).catch(noteCancelled)
  await scanCode().catch(noteCancelled)
  expect(seen).toEqual([...expected, ...expected])
})

test('a user who has refused access to the iPhone’s album sees an explanation instead of a failure', async () => {
  fakePhone('ios', { 'Camera.pickImages': fail('User denied access to photos') })
  const told = vi.fn()
  const { onRefused } = await import('./permissions')
  onRefused(told)
  const { choosePictures } = await import('./chooser')
  await expect(choosePictures({ source: 'album' })).rejects.toThrow('cancel')
  expect(told).toHaveBeenCalledWith('Album')
})

test('if the phone has no space for a photo, the user sees a message', async () => {
  fakePhone('android', { 'Camera.pickImages': fail('Unable to create photo on disk') })
  const told = vi.fn()
  const { EventBus } = await import('../events')
  EventBus.on('PICTURE_FAILED', told)
  const { choosePictures } = await import('./chooser')
  await expect(choosePictures({ source: 'album' })).rejects.toThrow('cancel')
  expect(told).toHaveBeenCalledOnce()
})

// --- Files --------------------------------------------------------------------------------------------------

test('no more pictures are returned than were requested, and `onChosen` receives the number that the user has picked', async () => {
  fakePhone('android', {
    'Camera.pickImages': () => ({ photos: ['a', 'b', 'c'].map((name) => ({ webPath: `blob:x#/${name}` })) }),
  })
  vi.stubGlobal('fetch', async () => new Response('picture'))
  const { choosePictures } = await import('./chooser')
  const onChosen = vi.fn()
  const pictures = await choosePictures({ source: 'album', count: 2, onChosen })
  vi.unstubAllGlobals()
  expect(onChosen).toHaveBeenCalledWith(3)
  expect(pictures.map(({ name }) => name)).toEqual(['a', 'b'])
})

test.each([
  ['picture', 'image/jpeg', 'shared/picture.jpeg'],
  ['logo', 'image/svg+xml', 'shared/logo.svg'],
  ['a.png', 'image/png', 'shared/a.png'],
])('the copy of "%s" for other apps has the type %s', async (name, type, copy) => {
  const written: string[] = []
  fakePhone('android', {
    'Filesystem.writeFile': ({ path }: { path: string }) => {
      written.push(path)
      return { uri: path }
    },
  })
  vi.stubGlobal('fetch', async () => new Response('picture', { headers: { 'Content-Type': type } }))
  const { saveToAlbum } = await import('./files')
  await saveToAlbum(`blob:x#/${name}`)
  vi.unstubAllGlobals()
  expect(written).toEqual([copy])
})

// --- Requests -----------------------------------------------------------------------------------------------

test('requests are sent by the phone, with complete bodies', async () => {
  const sent: Record<string, unknown>[] = []
  fakePhone('android', {
    'Services.ask': (request: Record<string, unknown>) => {
      sent.push(request)
      return { status: 200, type: 'application/json', date: '', body: '{"code":0}' }
    },
  })
  const { http } = await import('../http')
  const { putFile } = await import('../upload')
  const reply = await http({ url: 'https://api.example/a', method: 'POST', data: { name: '林' } })
  expect(reply).toMatchObject({ statusCode: 200, data: { code: 0 } })
  expect(sent[0]).toMatchObject({
    url: 'https://api.example/a',
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: 'eyJuYW1lIjoi5p6XIn0=',
  })

  const bytes = Uint8Array.of(0, 255, 128, 10)
  vi.stubGlobal('fetch', async () => new Response(bytes))
  await putFile({ url: 'https://files.example/b', path, header: { 'Content-Type': 'image/png' } })
  vi.unstubAllGlobals()
  expect(sent[1]).toMatchObject({ method: 'PUT', body: 'AP+ACg==' })
})

test('a form arrives with its fields and its file, whatever their names are', async () => {
  const sent: { headers: HeadersInit; body: string }[] = []
  fakePhone('ios', {
    'Services.ask': (request: (typeof sent)[0]) => {
      sent.push(request)
      return { status: 200, type: '', date: '', body: '' }
    },
  })
  const { webFetch } = await import('./webFetch')
  const form = new FormData()
  form.append('Key', '钥匙')
  form.append('file', new File(['写'], '我的"照片".png', { type: 'image/png' }))
  await webFetch('https://files.example', { method: 'POST', body: form })
  const type = new Headers(sent[0]!.headers).get('content-type')!
  const boundary = type.replace('multipart/form-data; boundary=', '')
  expect(Buffer.from(sent[0]!.body, 'base64').toString().split('\r\n')).toEqual([
    `--${boundary}`,
    'Content-Disposition: form-data; name="Key"',
    '',
    '钥匙',
    `--${boundary}`,
    'Content-Disposition: form-data; name="file"; filename="我的%22照片%22.png"',
    'Content-Type: image/png',
    '',
    '写',
    `--${boundary}--`,
    '',
  ])
})

test('a video is passed to the phone in pieces, and sent as a whole', async () => {
  const video = Uint8Array.from({ length: 7_000_000 }, (_, index) => index % 251)
  const pieces: Buffer[] = []
  const write = ({ data }: { data: string }) => {
    pieces.push(Buffer.from(data, 'base64'))
    return { uri: 'file:///video' }
  }
  const ask = vi.fn(() => ({ status: 200, type: '', date: '', body: '' }))
  const remove = vi.fn()
  fakePhone('android', {
    'Filesystem.writeFile': write,
    'Filesystem.appendFile': write,
    'Filesystem.deleteFile': remove,
    'Services.ask': ask,
  })
  const { webFetch } = await import('./webFetch')
  await webFetch('https://files.example', { method: 'POST', body: new Blob([video]) })
  expect(ask).toHaveBeenCalledWith(expect.objectContaining({ bodyFile: 'file:///video' }))
  expect(pieces.length).toBeGreaterThan(1)
  expect(Buffer.concat(pieces).equals(video)).toBe(true)
  expect(remove).toHaveBeenCalledOnce()
})

test('a file is received through the phone’s folder, and nothing remains there', async () => {
  const files: string[] = []
  fakePhone('ios', {
    'Services.ask': ({ answerFile }: { answerFile: string }) => {
      files.push(`transfers/${answerFile}`)
      return { status: 200, type: 'image/png', date: '', body: 'data:text/html;base64,AP+ACg==' }
    },
    'Filesystem.deleteFile': ({ path }: { path: string }) => void files.push(path),
  })
  const { webFetch } = await import('./webFetch')
  const answer = await webFetch('https://files.example/a.png', {}, 'file')
  expect(answer.headers.get('content-type')).toBe('image/png')
  expect(new Uint8Array(await answer.arrayBuffer())).toEqual(Uint8Array.of(0, 255, 128, 10))
  expect(files[1]).toBe(files[0])
})

test.each([
  ['https://[::1]:8443/a[1].pdf?b={c|d}', 'https://[::1]:8443/a%5B1%5D.pdf?b=%7Bc%7Cd%7D'],
  ['https://news.example/?a=%7B%7D#/b', 'https://news.example/?a=%7B%7D#/b'],
])('older iPhones can read %s, too', async (address, read) => {
  const { encodedForPhones } = await import('./ownPlugins')
  expect(encodedForPhones(address)).toBe(read)
})

test('if a full phone has no space for a video, nothing is sent and nothing remains', async () => {
  const ask = vi.fn()
  const remove = vi.fn()
  fakePhone('android', {
    'Filesystem.appendFile': fail('No space left on device'),
    'Filesystem.deleteFile': remove,
    'Services.ask': ask,
  })
  const { webFetch } = await import('./webFetch')
  const body = new Blob([new Uint8Array(7_000_000)])
  await expect(webFetch('https://files.example', { method: 'POST', body })).rejects.toThrow('No space')
  expect(ask).not.toHaveBeenCalled()
  expect(remove).toHaveBeenCalledOnce()
})

test.each([
  ['an empty answer', 'application/json', ''],
  ['a text that is no JSON', 'application/json', 'session-7'],
  ['an id with many digits', 'application/json;charset=UTF-8', '{"id":12345678901234567}'],
  ['a file with a Chinese name', 'text/plain;name=发票.txt', '好'],
])('%s is returned as the service wrote it', async (_, type, body) => {
  const date = 'Fri, 01 Jan 2027 00:00:00 GMT'
  fakePhone('ios', { 'Services.ask': () => ({ status: 200, type, date, body }) })
  const { webFetch } = await import('./webFetch')
  const answer = await webFetch('https://api.example', {})
  expect([await answer.text(), answer.headers.get('date')]).toEqual([body, date])
})

test('a request to a service that never responds ends with a timeout', async () => {
  fakePhone('ios', { 'Services.ask': () => new Promise(() => {}) })
  const { http } = await import('../http')
  await expect(http({ url: 'https://api.example', timeout: 20 })).rejects.toMatchObject({
    errno: 5,
    errMsg: 'request:fail timeout',
  })
})

// --- The key store --------------------------------------------------------------------------------------------

/** Loads the modules as a start of the app does. */
async function start() {
  vi.resetModules()
  const { openSecureStorage, secureStorage } = await import('./secureStorage')
  await openSecureStorage()
  return secureStorage
}

test('tokens are only stored in the key store, until the app is removed', async () => {
  fakePhone('ios')
  const secrets = await start()
  expect(await secrets.write({ access: 'first', refresh: 'second' })).toBe(true)
  secrets.remove('refresh')
  expect(await secrets.write({ access: 'third' })).toBe(true)
  expect(JSON.stringify(localStorage)).not.toMatch(/first|second|third/)

  const later = await start()
  expect([later.read('access'), later.read('refresh')]).toEqual(['third', undefined])

  localStorage.clear()
  expect((await start()).read('access')).toBeUndefined()
})

test('users can sign in even if the key store refuses', async () => {
  fakePhone('android', { 'SecureStorage.internalSetItem': fail('osError') })
  const secrets = await start()
  expect(await secrets.write({ access: 'first' })).toBe(false)
  expect(secrets.read('access')).toBe('first')
})

// --- Links ------------------------------------------------------------------------------------------------------

test('links open their page, also in a running app, and a restart doesn’t follow them again', async () => {
  const life = { launch: vi.fn(), show: vi.fn(() => true), hide: vi.fn() }
  const phone = fakePhone('android', {
    'App.getLaunchUrl': () => ({ url: 'velmora://app?type=ump#/pages/repair/detail?id=7' }),
  })
  const { startAppLife } = await import('./appLife')
  startAppLife(life)
  await vi.waitFor(() => expect(location.hash).toBe('#/pages/repair/detail?id=7'))
  expect(life.show).toHaveBeenLastCalledWith({ query: { type: 'ump' } })

  phone.tell('App.appUrlOpen', { url: 'velmora://app#/pages/account/setup' })
  expect(location.hash).toBe('#/pages/account/setup')

  const shows = life.show.mock.calls.length
  startAppLife(life)
  await new Promise((resolve) => setTimeout(resolve, 10))
  expect(life.show).toHaveBeenCalledTimes(shows + 1)
  expect(location.hash).toBe('#/pages/account/setup')
})

test('a restarted app follows the link and the shortcut that had opened it, once', async () => {
  const life = { launch: vi.fn(), show: vi.fn(() => false), hide: vi.fn() }
  const phone = fakePhone('ios')
  const start = async () => {
    vi.resetModules()
    const { startAppLife } = await import('./appLife')
    startAppLife(life)
    return import('./shortcuts')
  }
  await start()
  location.hash = ''
  phone.tell('AppShortcuts.click', { shortcutId: 'qrcode' })
  phone.tell('App.appUrlOpen', { url: 'velmora://app#/pages/account/setup' })
  expect(location.hash).toBe('')

  life.show.mockReturnValue(true)
  const { takeShortcutLaunch } = await start()
  expect(location.hash).toBe('#/pages/account/setup')
  expect([await takeShortcutLaunch(), await takeShortcutLaunch()]).toEqual([{ type: 'qrcode' }, undefined])
  location.hash = ''
  await start()
  expect(location.hash).toBe('')
})

test.each([
  ['#f4f7ff', 'LIGHT'],
  ['#090B70', 'DARK'],
  ['#F4893A', 'DARK'],
])(
  'on %s the text of the status bar is legible, even if its background can’t be coloured',
  async (color, style) => {
    const setStyle = vi.fn()
    fakePhone('ios', {
      'StatusBar.setStyle': setStyle,
      'StatusBar.setBackgroundColor': fail('not available'),
    })
    const { setTopColor } = await import('./runtime')
    setTopColor(color)
    await vi.waitFor(() => expect(setStyle).toHaveBeenCalledWith({ style }))
  },
)
