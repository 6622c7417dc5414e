import { expect, test } from 'vitest'
import { getFileExt, getFilename, getFileName } from './files'

test.each([
  ['report.final.pdf', 'pdf', 'report.final'],
  ['a.pdf-copy.pdf', 'pdf', 'a.pdf-copy'],
  ['README', 'README', 'README'],
  ['ends.', '', 'ends.'],
])('the parts of the name "%s"', (name, extension, rest) => {
  expect(getFileExt(name)).toBe(extension)
  expect(getFileName(name)).toBe(rest)
})

test.each([
  ['https://files.example/2027/a.pdf', 'a.pdf'],
  ['https://files.example/a.pdf?signature=x/y.z', 'a.pdf'],
  ['https://files.example/invoice', ''],
  ['blob:https://app.example/1#/leaking?.jpg', 'leaking?.jpg'],
])('the file name in %s', (url, name) => {
  expect(getFilename(url)).toBe(name)
})
