import { createPinia } from 'pinia'
import { afterEach, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { dropTokens, startSession } from '@/apis/config/tokens'
import { pageKey } from '@/platform/pages'
import { Page } from '@/platform/pages/page'
import { usePartnerSite } from './usePartnerSite'

const start = (token: string) => startSession({ access_token: token, refresh_token: token }, 'USER')

afterEach(dropTokens)

test.each([
  ['a site reloads for a guest who has signed in', '', false, 2],
  ['a site whose reload failed reloads the next time the user returns', '', false, 3, new Error()],
  ['a new token doesn’t reload a site, so that the user’s input stays', 'old', false, 1],
  ['a parking site reloads with a new token', 'old', true, 2],
])('%s', async (_, token, followsToken, times, failure?: Error) => {
  if (token) await start(token)
  const address = vi.fn(async () => 'https://partner.example')
  const page = new Page('/', { path: '', title: '' }, {})
  const app = createApp({
    setup() {
      usePartnerSite(address, undefined, followsToken)
      return () => null
    },
  })
  app.use(createPinia()).provide(pageKey, page).mount(document.createElement('div'))
  await vi.waitFor(() => expect(address).toHaveResolved())
  await page.emit('show')
  expect(address).toHaveBeenCalledOnce()

  await start('new')
  if (failure) address.mockRejectedValueOnce(failure)
  await page.emit('show')
  await page.emit('show')
  expect(address).toHaveBeenCalledTimes(times)
  app.unmount()
})
