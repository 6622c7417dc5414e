import { expect, test } from 'vitest'
import { toHtml } from './agreementHtml'

test.each([
  ['one line stays as it is', '<p>a</p>', '<p>a</p>'],
  ['further lines become paragraphs', 'a\nb\nc', 'a<p>b</p><p>c</p>'],
  ['pictures fit the screen', '<IMG src="a">', '<img style="max-width: 100%;" src="a">'],
  ['figures are shown inline', '<figure class="x">a</figure>', '<span class="x">a</figure>'],
  ['spaces alone count as no text', ' \n ', ''],
])('%s', (_, text, html) => {
  expect(toHtml(text)).toBe(html)
})
