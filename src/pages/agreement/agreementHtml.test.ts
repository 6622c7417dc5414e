import { expect, test } from 'vitest'
import { toHtml } from './agreementHtml'

test.each([
  ['one line stays as it is', '<p>a</p>', '<p>a</p>'],
  ['further lines become paragraphs', 'a\nb\nc', 'a<p>b</p><p>c</p>'],
  ['pictures fit the screen', '<IMG src="a">', '<img style="max-width: 100%;" src="a">'],
  ['figures stand in their line', '<figure class="x">a</figure>', '<span class="x">a</figure>'],
  ['blanks are no text', ' \n ', ''],
])('%s', (_, text, html) => {
  expect(toHtml(text)).toBe(html)
})
