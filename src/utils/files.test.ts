import { expect, test } from 'vitest'
import { getFileExt, getFilename, getFileName } from './files'

test.each([
  ['report.final.pdf', 'pdf', 'report.final'],
  ['a.pdf-copy.pdf', 'pdf', 'a.pdf-copy'],
  ['README', 'README', 'README'],
  ['ends.', '', 'ends.'],
])('%s', (name, extension, rest) => {
  expect(getFileExt(name)).toBe(extension)
  expect(getFileName(name)).toBe(rest)
})

test.each([
  ['https://files.example/2027/a.pdf', 'a.pdf'],
  ['https://files.example/invoice', ''],
])('%s', (url, name) => {
  expect(getFilename(url)).toBe(name)
})
