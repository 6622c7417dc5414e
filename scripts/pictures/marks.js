// @ts-check
/** Signs that the icon set lacks, drawn with the same line width. */
import { glyph, line, place, unite } from './shapes.js'

export const circle = line('M32,128 a96,96 0 1 1 192,0 a96,96 0 1 1 -192,0Z')
export const yuan = line('M100,88 l28,36 l28,-36 M128,124 v48 M104,128 h48 M104,150 h48', 14)
export const yuanSign = unite(circle, yuan)
export const letterP = line('M108,168 V88 h24 a24,24 0 0 1 0,48 h-24')
/** The character 支 of Alipay's logo. */
export const zhi = line('M76,96 h104 M128,68 v56 M84,124 h80 q-16,52 -84,64 M96,136 q28,36 88,52')

export const can = line(
  'M64,56 a64,24 0 1 1 128,0 a64,24 0 1 1 -128,0Z M64,56 V200 a64,24 0 0 0 128,0 V56 M64,104 a64,24 0 0 0 128,0 M64,152 a64,24 0 0 0 128,0',
)
export const bottle = line(
  'M108,24 h40 M108,24 v28 q0,12 -12,20 q-20,14 -20,40 V216 a16,16 0 0 0 16,16 h72 a16,16 0 0 0 16,-16 V112 q0,-26 -20,-40 q-12,-8 -12,-20 V24 M76,128 h104 M76,180 h104',
)
export const carton = line(
  'M88,24 h80 v32 H88Z M88,56 L56,104 V224 a8,8 0 0 0 8,8 h128 a8,8 0 0 0 8,-8 V104 L168,56 M56,104 h144 M128,104 v128',
)

/** @param {string} shape */
export const withP = (shape, x = 2, y = 0, scale = 1) => unite(shape, place(letterP, scale, x, y))

/**
 * Puts an icon of the set into the middle of a shape.
 * @param {string} shape
 * @param {string} name
 */
export const holding = (shape, name, scale = 0.42) =>
  unite(shape, place(glyph(name, 'bold'), scale, 128 * (1 - scale), 128 * (1 - scale)))
