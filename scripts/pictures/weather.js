// @ts-check
/**
 * The weather icons of the icon font, by the code of the weather service. More and longer marks under the cloud stand
 * for heavier rain or snow.
 */
import { cut, disc, glyph, line, place, unite } from './shapes.js'

const CLOUD = 'M88,92 a68,68 0 1 1 68,68 H76 a44,44 0 0 1 0,-88 q4.5,0 8.6,.7'
const cloud = line(CLOUD)
const cloudBody = unite(disc(156, 92, 68), disc(76, 116, 44), 'M76,92H156V160H76Z')
const sun = place(glyph('sun', 'bold'), 0.66, -8, -2)
const moon = place(glyph('moon', 'bold'), 0.66, -6, -2)

/** The sun or the moon behind the cloud. */
const behindCloud = (/** @type {string} */ light) => {
  const lower = place(cloudBody, 0.86, 36, 34)
  return unite(cut(light, line(`${lower}`, 40), lower), place(line(CLOUD, 18.6), 0.86, 36, 34))
}

/**
 * Puts marks side by side under the cloud.
 * @param {number} count
 * @param {(x: number, index: number) => string} mark
 */
const row = (count, mark) =>
  Array.from({ length: count }, (_, index) => mark(120 + (index - (count - 1) / 2) * 36, index))

/** @param {number} length */
const drop = (length) => (/** @type {number} */ x) =>
  line(`M${x + length * 0.29},184 l${-length * 0.58},${length}`)
const flake = (/** @type {number} */ x, /** @type {number} */ index) => disc(x, index % 2 ? 220 : 192, 11)
const hail = (/** @type {number} */ x, /** @type {number} */ index) => disc(x, index % 2 ? 216 : 196, 12)
const bolt = line('M128,176 l-20,32 h32 l-20,32')
const dust = (/** @type {number} */ rows) =>
  Array.from({ length: rows }, (_, index) => {
    const y = 190 + index * 32
    return index % 2
      ? [line(`M72,${y} h104`), disc(40, y, 10), disc(208, y, 10)]
      : [line(`M40,${y} h88`), disc(160, y, 10), line(`M192,${y} h24`)]
  }).flat()

const rain = (/** @type {number} */ count, length = 32) => unite(cloud, ...row(count, drop(length)))
const snow = (/** @type {number} */ count) => unite(cloud, ...row(count, flake))
const small = (/** @type {string} */ sky) => place(sky, 0.84, 20, -4)

/** @type {[string, string][]} */
export const weather = [
  ['w00d', glyph('sun')],
  ['w00n', glyph('moon-stars')],
  ['w01d', glyph('cloud-sun')],
  ['w01n', glyph('cloud-moon')],
  ['w02', glyph('cloud')],
  ['w03d', unite(small(behindCloud(sun)), ...row(3, drop(28)))],
  ['w03n', unite(small(behindCloud(moon)), ...row(3, drop(28)))],
  ['w04', unite(cloud, bolt, drop(32)(68), drop(32)(180))],
  ['w05', unite(cloud, bolt, hail(64, 0), hail(188, 0), hail(80, 1), hail(172, 1))],
  ['w06', unite(cloud, drop(32)(76), flake(120, 0), flake(120, 1), drop(32)(164))],
  ['w07', rain(2)],
  ['w08', rain(3)],
  ['w09', rain(4)],
  ['w10', rain(4, 52)],
  ['w11', rain(5, 52)],
  ['w12', unite(rain(5, 52), line('M24,208 h16 M216,208 h16'))],
  ['w13d', unite(small(behindCloud(sun)), ...row(3, flake))],
  ['w13n', unite(small(behindCloud(moon)), ...row(3, flake))],
  ['w14', snow(2)],
  ['w15', snow(3)],
  ['w16', snow(4)],
  ['w17', snow(5)],
  ['w18', glyph('cloud-fog')],
  ['w19', unite(cloud, drop(32)(76), place(glyph('snowflake', 'bold'), 0.34, 77, 170), drop(32)(164))],
  ['w20', glyph('tornado')],
  ['w24', rain(4, 52)],
  ['w25', rain(5, 52)],
  ['w26', snow(3)],
  ['w27', snow(4)],
  ['w28', snow(5)],
  ['w29', unite(cloud, ...dust(1))],
  ['w30', unite(cloud, ...dust(2))],
  ['w301', rain(3)],
  ['w302', snow(3)],
  ['w31', glyph('wind')],
  ['w53', unite(place(glyph('sun-dim'), 0.8, 26, -14), ...dust(2))],
]
