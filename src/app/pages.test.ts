import { expect, test } from 'vitest'
import { PAGES } from './pages'

const files = Object.keys(import.meta.glob('../pages/*/*.vue')).filter(
  (path) => !/\/[A-Z]\w*\.vue$/.test(path),
)

test('every page file has its row', () => {
  const names = files.map((path) => path.slice('../pages/'.length, -'.vue'.length))
  expect(names.filter((name) => !(name in PAGES))).toEqual([])
  expect(files.length).toBeGreaterThan(0)
})
