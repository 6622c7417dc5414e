import { expect, test, vi } from 'vitest'
import './focus'

test.each([
  ['a visitor', '#second', 'first'],
  ['the first visitor', '#first', 'form'],
  ['the button alone', '#second button', 'second'],
  ['a sheet', '#sheet', 'title'],
])('if %s has the focus and is removed, the focus moves to a nearby element', async (_, taken, next) => {
  document.body.innerHTML = `<section class="page-frame"><h1 id="title">邀请</h1>
    <article id="form"><section id="first"><button></button></section><section id="second"><button></button></section></article>
    <div id="sheet"><button></button></div></section>`
  const part = document.querySelector(taken)!
  ;(part.querySelector('button') ?? (part as HTMLElement)).focus()
  part.remove()
  await vi.waitFor(() => expect(document.activeElement?.id).toBe(next))
})
