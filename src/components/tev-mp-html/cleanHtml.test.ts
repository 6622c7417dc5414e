// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { cleanHtml } from './cleanHtml'

test.each([
  ['<p onclick="steal()" style="color: red">a<script>steal()</script></p>', '<p style="color: red">a</p>'],
  [
    '<a href="https://a.b/?c=1">a</a><a href="tel:400">b</a>',
    '<a href="https://a.b/?c=1">a</a><a href="tel:400">b</a>',
  ],
  ['<a href=" java\nscript:steal()">a</a>', '<a>a</a>'],
  ['<a href="data:text/html,<script>steal()</script>">a</a>', '<a>a</a>'],
  ['<img src="x" width="9" onerror="steal()">', '<img src="x" width="9" loading="lazy" alt="">'],
  ['<iframe src="https://a.b"></iframe><object data="x"></object><embed src="x">', ''],
  ['<svg><script>steal()</script></svg><style>* { display: none }</style>', ''],
  ['<form action="https://a.b"><input name="password"><b>a</b></form>', '<b>a</b>'],
  [
    '<math><mtext><table><mglyph><style><!--</style><img title="--&gt;&lt;img src=1 onerror=steal()&gt;">',
    '',
  ],
])('%s becomes "%s"', (hostile, clean) => {
  expect(cleanHtml(hostile)).toBe(clean)
})
