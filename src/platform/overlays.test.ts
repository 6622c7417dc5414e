import { expect, test, vi } from 'vitest'
import { nextTick, shallowRef, type ShallowRef } from 'vue'
import { openOverlay } from './overlays'
import { topPage } from './pages'

vi.mock('./pages', () => ({ openLayer: () => () => {}, topPage: shallowRef() }))

document.body.innerHTML = `
  <section class="page-frame"><div id="page"><button id="send"></button></div>
    <div id="sheet"><p tabindex="-1"></p></div><div id="dialog"><p tabindex="-1"></p></div></section>
  <div id="loading"><p tabindex="-1"></p></div>`
const part = (id: string) => document.getElementById(id)!
const inert = () => ['page', 'sheet', 'dialog', 'loading'].filter((id) => part(id).inert)
const escape = () => document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }))

test('only the overlay that opened last takes taps and keys; those of the whole app come first', () => {
  const closed: string[] = []
  part('send').focus()
  const closeSheet = openOverlay(part('sheet'), { close: () => closed.push('sheet') })
  expect(document.activeElement?.parentElement).toBe(part('sheet'))
  const stopLoading = openOverlay(part('loading'))
  const closeDialog = openOverlay(part('dialog'), { close: () => closed.push('dialog') })
  expect(inert()).toEqual(['page', 'sheet', 'dialog'])
  escape()
  stopLoading()
  expect(inert()).toEqual(['page', 'sheet'])
  escape()
  closeDialog()
  escape()
  expect(closed).toEqual(['dialog', 'sheet'])
  closeSheet()
  expect(inert()).toEqual([])
  expect(document.activeElement).toBe(part('send'))
})

test('after the question that follows a failed request, the button gets the focus back', () => {
  part('send').focus()
  // Browsers do this when the button is disabled.
  part('send').blur()
  openOverlay(part('dialog'), { close() {} })()
  expect(document.activeElement).toBe(part('send'))
})

test('a page that opens below a question of the whole app takes no keys', async () => {
  const close = openOverlay(part('loading'))
  document.body.insertAdjacentHTML('beforeend', '<section class="page-frame"><div id="next"></div></section>')
  ;(topPage as ShallowRef).value = {}
  await nextTick()
  expect(part('next').inert).toBe(true)
  close()
  expect(part('next').inert).toBe(false)
})
