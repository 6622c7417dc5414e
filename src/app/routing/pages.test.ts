import { expect, test } from 'vitest'
import { PAGES } from './pages'

const files = Object.keys(import.meta.glob('../../pages/*/*.vue')).filter(
  (path) => !/\/[A-Z]\w*\.vue$/.test(path),
)

test('every page has a file, and every page file is listed', () => {
  const names = files.map((path) => path.slice('../../pages/'.length, -'.vue'.length))
  expect(names.sort()).toEqual(Object.keys(PAGES).sort())
})
