// @ts-check
/** Capital letters as line drawings, 100 high. Logos and titles use them because they must not depend on a font. */
import { line, place, traces } from './shapes.js'

/** @type {Record<string, [width: number, data: string]>} */
const ALPHABET = {
  A: [84, 'M0,100 L42,0 L84,100 M14,67 H70'],
  B: [62, 'M0,0 V100 H34 A26,26 0 0 0 34,48 H0 M34,48 A24,24 0 0 0 30,0 H0'],
  C: [84, 'M84,16 A50,50 0 1 0 84,84'],
  D: [80, 'M0,0 V100 H30 A50,50 0 0 0 30,0Z'],
  E: [60, 'M60,0 H0 V100 H60 M0,50 H52'],
  F: [58, 'M58,0 H0 V100 M0,50 H50'],
  G: [88, 'M84,16 A50,50 0 1 0 88,62 V54 H54'],
  H: [72, 'M0,0 V100 M72,0 V100 M0,50 H72'],
  I: [0, 'M0,0 V100'],
  J: [46, 'M46,0 V76 A24,24 0 0 1 0,82'],
  L: [56, 'M0,0 V100 H56'],
  M: [88, 'M0,100 V0 L44,72 L88,0 V100'],
  N: [74, 'M0,100 V0 L74,100 V0'],
  O: [100, 'M0,50 A50,50 0 1 1 100,50 A50,50 0 1 1 0,50Z'],
  P: [62, 'M0,100 V0 H34 A28,28 0 0 1 34,56 H0'],
  Q: [100, 'M0,50 A50,50 0 1 1 100,50 A50,50 0 1 1 0,50Z M64,66 L96,98'],
  R: [64, 'M0,100 V0 H34 A28,28 0 0 1 34,56 H0 M32,56 L64,100'],
  S: [60, 'M57,17 C50,5 40,0 30,0 C13,0 3,11 3,25 C3,60 60,40 60,74 C60,90 47,100 30,100 C17,100 6,94 0,82'],
  T: [74, 'M0,0 H74 M37,0 V100'],
  U: [74, 'M0,0 V63 A37,37 0 0 0 74,63 V0'],
  V: [80, 'M0,0 L40,100 L80,0'],
  W: [116, 'M0,0 L28,100 L58,14 L88,100 L116,0'],
  X: [72, 'M0,0 L72,100 M72,0 L0,100'],
  Y: [76, 'M0,0 L38,50 L76,0 M38,50 V100'],
  Z: [70, 'M2,0 H68 L0,100 H70'],
  '+': [52, 'M0,50 H52 M26,24 V76'],
  ' ': [40, ''],
}

/**
 * Finds the place of each letter in a text. Letters are 100 high here.
 * @param {string} text
 * @param {number} gap
 */
function letters(text, gap) {
  let x = 0
  const placed = [...text].map((character) => {
    const [width, data] = ALPHABET[character] ?? [0, '']
    const at = x
    x += width + gap
    return { data, at }
  })
  return { width: x - gap, placed: placed.filter(({ data }) => data) }
}

/**
 * @param {string} text
 * @param {number} height
 * @param {number} [weight] line width for letters that are 100 high
 * @param {number} [gap]
 * @returns {{ width: number, shape: string }} a shape whose top left corner is at 0,0
 */
export function word(text, height, weight = 12, gap = 34) {
  const scale = height / 100
  const { width, placed } = letters(text, gap)
  const shape = placed.map(({ data, at }) => place(line(data, weight), scale, at * scale, 0)).join('')
  return { width: width * scale, shape }
}

/**
 * Returns the lines of a text that is centred on x.
 * @param {string} text
 * @param {number} height
 * @param {number} gap
 * @param {number} x
 * @param {number} y
 */
export function wordTraces(text, height, gap, x, y) {
  const scale = height / 100
  const { width, placed } = letters(text, gap)
  return placed.flatMap(({ data, at }) => traces(data, scale, x + (at - width / 2) * scale, y))
}
