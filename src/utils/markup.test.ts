import { expect, test } from 'vitest'
import { stripHtmlTags, stripHtmlTagsWithReplacer } from './markup'

test.each([
  ['<p class="a">one<br/>two</p>', 'onetwo'],
  ['1&nbsp;&LT;&nbsp;2 &amp; &quot;3&quot; &gt; &apos;2&apos;', '1 < 2 & "3" > \'2\''],
  ['&amp;lt;b&amp;gt;', '&lt;b&gt;'],
  ['&ldquo;开业&rdquo;&hellip;&#8212;', '“开业”…—'],
  ['one</textarea><img src="x" onerror="alert()">two', 'onetwo'],
])('plain text of %s', (html, text) => {
  expect(stripHtmlTags(html)).toBe(text)
})

test('tags are replaced by a fixed text, or by what a function returns', () => {
  expect(stripHtmlTagsWithReplacer('a<b>c</b>', '$&')).toBe('a$&c$&')
  expect(stripHtmlTagsWithReplacer('a<b>c</b>', (tag) => (tag === '<b>' ? '[' : ']'))).toBe('a[c]')
})
