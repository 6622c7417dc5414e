import { expect, test, vi } from 'vitest'
import { keepPlace } from './focus'

test.each([
  ['a visitor', '#second', 'first'],
  ['the first visitor', '#first', 'form'],
  ['the button alone', '#second button', 'second'],
  ['a button in a section with a heading', '#third button', 'heading'],
  ['a sheet', '#sheet', 'title'],
])('if %s has the focus and is removed, the focus moves to a nearby element', async (_, taken, next) => {
  document.body.innerHTML = `<section class="page-frame"><h1 id="title">邀请</h1>
    <article id="form"><section id="first"><button></button></section><section id="second"><button></button></section></article>
    <section id="third"><h2 id="heading"></h2><button></button></section>
    <div id="sheet"><button></button></div></section>`
  const part = document.querySelector(taken)!
  ;(part.querySelector('button') ?? (part as HTMLElement)).focus()
  part.remove()
  await vi.waitFor(() => expect(document.activeElement?.id).toBe(next))
})

test('if a page has no title, the focus moves to its first heading', async () => {
  document.body.innerHTML = `<section class="page-frame"><header><button></button></header>
    <section><h2 id="heading"></h2></section></section>`
  const header = document.querySelector('header')!
  header.querySelector('button')!.focus()
  header.remove()
  await vi.waitFor(() => expect(document.activeElement?.id).toBe('heading'))
})

test('a button gets the focus back after its question, even if it is still disabled when the question closes', async () => {
  document.body.innerHTML = `<section class="page-frame"><h1></h1><button id="send"></button>
    <div id="question"><button></button></div></section>`
  const send = document.querySelector<HTMLButtonElement>('#send')!
  const question = document.querySelector('#question')!
  const returnFocus = keepPlace(send)
  send.disabled = true
  question.querySelector('button')!.focus()
  returnFocus()
  question.remove()
  await Promise.resolve()
  expect(document.activeElement).toBe(document.body)
  send.disabled = false
  await vi.waitFor(() => expect(document.activeElement).toBe(send))
})
