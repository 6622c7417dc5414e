import { expect, test, vi } from 'vitest'
import { openOverlay } from './overlays'
import { pageStack, type Page } from './pages'

vi.mock('./pages', () => ({ pageStack: vi.fn(() => []) }))

document.body.innerHTML = `
  <section class="page-frame"><div id="page"><button id="send"></button></div>
    <div id="sheet"><p tabindex="-1"></p></div><div id="dialog"><p tabindex="-1"></p></div></section>
  <div id="loading"><p tabindex="-1"></p></div>`
const part = (id: string) => document.getElementById(id)!
const inert = () => ['page', 'sheet', 'dialog', 'loading'].filter((id) => part(id).inert)
const escape = () => document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }))

test('only what opened last takes taps and keys, and the app comes before its pages', () => {
  const closed: string[] = []
  part('send').focus()
  const closeSheet = openOverlay(part('sheet'), () => closed.push('sheet'))
  expect(document.activeElement?.parentElement).toBe(part('sheet'))
  const stopLoading = openOverlay(part('loading'))
  const closeDialog = openOverlay(part('dialog'), () => closed.push('dialog'))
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

test.each([
  ['sheet', () => openOverlay(part('sheet'), () => {})],
  ['tab', () => void vi.mocked(pageStack).mockReturnValue([{} as Page])],
])('of several quick taps only the first counts when a %s comes up under the finger', (_, comeUp) => {
  const taps: string[] = []
  const tap = (id: string, clientY: number) => {
    const element = part(id)
    element.onclick = () => taps.push(id)
    element.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1, clientX: 300, clientY }))
  }

  tap('send', 780)
  const close = comeUp()
  tap('sheet', 775)
  tap('sheet', 775)
  expect(taps).toEqual(['send'])
  tap('sheet', 600)
  expect(taps).toEqual(['send', 'sheet'])
  close?.()
})
