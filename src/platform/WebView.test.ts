import { expect, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import WebView from './WebView.vue'

/** The view isn't attached to the document, so nothing is loaded. */
function open(address: string) {
  const events: unknown[] = []
  const root = document.createElement('div')
  createApp(() =>
    h(WebView, {
      address,
      onError: () => events.push('error'),
      onMessage: (records) => events.push(records),
    }),
  ).mount(root)
  return { events, frame: root.querySelector('iframe') }
}

test('only the site that was opened can post to the app', () => {
  const { events, frame } = open('https://partner.example/a?b=1')
  const shown = {}
  Object.defineProperty(frame, 'contentWindow', { value: shown })
  const post = (origin: string, source: unknown, data: unknown) =>
    dispatchEvent(Object.assign(new MessageEvent('message', { data, origin }), { source }))
  post('https://elsewhere.example', shown, 'the user has opened another site in the frame')
  post('https://partner.example', window, 'another window')
  post('https://partner.example', shown, { action: 'TOAPPPAGE' })
  expect(events).toEqual([[{ action: 'TOAPPPAGE' }]])
})

test.each(['javascript:alert(1)', 'file:///etc/passwd', 'intent://x', '/pages/a', ''])(
  '"%s" is not opened',
  (address) => {
    expect(open(address)).toEqual({ events: ['error'], frame: null })
  },
)

test('in a release, http addresses of sites open with https', () => {
  vi.stubGlobal('location', new URL('https://app.example/'))
  const { frame } = open('http://partner.example:80/a?b=1')
  vi.unstubAllGlobals()
  expect(frame!.src).toBe('https://partner.example/a?b=1')
})

test.each([
  ['https://partner.example/', true],
  [location.origin, false],
])('%s keeps its own origin in its frame: %s', (address, expected) => {
  const rights = open(address).frame!.getAttribute('sandbox')!.split(' ')
  for (const own of ['allow-same-origin', 'allow-popups-to-escape-sandbox']) {
    expect(rights.includes(own)).toBe(expected)
  }
  expect(rights.filter((right) => right.startsWith('allow-top-navigation'))).toEqual([])
})
