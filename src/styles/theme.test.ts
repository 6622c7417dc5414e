import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { PALETTES } from '@/environment/formats'

const css = readFileSync('src/styles/theme.css', 'utf8')

/** The CSS variables that apply to an element with this class. */
function variablesOf(themeClass: string): Map<string, string> {
  const rules = css.replace(/\/\*.*?\*\//gs, '').matchAll(/([^{}]+)\{([^}]+)\}/g)
  const own = [...rules].filter(
    ([, selector]) => selector!.includes('[class') || hasClass(selector!, themeClass),
  )
  return new Map(
    own.flatMap(([, , body]) => [...body!.matchAll(/(--[\w-]+):\s*([^;]+);/g)].map((m) => [m[1]!, m[2]!])),
  )
}

const hasClass = (selector: string, name: string) =>
  selector.split(',').some((part) => part.trim() === `.${name}`)

/** Red, green and blue, each from 0 to 1. Reads only the notations that `theme.css` uses. */
function channels(color: string, variables: Map<string, string>): number[] {
  const variable = /^var\((--[\w-]+)\)$/.exec(color)?.[1]
  if (variable) return channels(variables.get(variable) ?? '', variables)
  const [, strong, share, other] = /^color-mix\(in srgb, (.+) (\d+)%, (\w+)\)$/.exec(color) ?? []
  if (strong && other) {
    const rest = other === 'white' ? 1 : 0
    return channels(strong, variables).map(
      (value) => (value * Number(share) + rest * (100 - Number(share))) / 100,
    )
  }
  const digits = /^#([\da-f]{3}|[\da-f]{6})$/i.exec(color)?.[1]
  if (!digits) throw new Error(`No colour: ${color}`)
  const size = digits.length / 3
  return [0, 1, 2].map((at) => parseInt(digits.slice(at * size, (at + 1) * size).repeat(3 - size), 16) / 255)
}

function luminance([red = 0, green = 0, blue = 0]: number[]): number {
  const [r, g, b] = [red, green, blue].map((value) =>
    value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4,
  )
  return 0.2126 * r! + 0.7152 * g! + 0.0722 * b!
}

const TEXTS = ['neutral-01', 'neutral-02', 'neutral-03', 'primary', 'primary-active', 'danger', 'success']
/** Backgrounds of white labels. */
const FILLS = ['primary', 'primary-active', 'primary-02', 'neutral-01', 'neutral-02']

test.each(Object.values(PALETTES))('texts have enough contrast in the theme $themeName', (palette) => {
  const variables = variablesOf(palette.themeClassName)
  const backgrounds = [
    '#fff',
    palette.pageBackgroundColor,
    palette.cardBackgroundColor,
    'var(--k-color-neutral-05)',
  ]
  const pairs = [
    ...TEXTS.flatMap((text) => backgrounds.map((background) => [`var(--k-color-${text})`, background])),
    ...FILLS.map((fill) => ['#fff', `var(--k-color-${fill})`]),
    ['var(--k-tag-hollow-text-color)', 'var(--k-color-primary-06)'],
    [palette.primaryColor || 'var(--k-color-primary)', '#fff'],
  ]
  const faint = pairs.filter((pair) => {
    const [dark = 0, light = 0] = pair
      .map((color) => luminance(channels(color, variables)))
      .sort((a, b) => a - b)
    return (light + 0.05) / (dark + 0.05) < 4.5
  })
  expect(faint).toEqual([])
})
