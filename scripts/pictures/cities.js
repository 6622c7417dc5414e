// @ts-check
/** City logos: a famous building or symbol as a line drawing, and the city's name. */
import { stroke } from './draw.js'
import { word } from './letters.js'
import { fill, svg } from './svg.js'

/** @type {Record<string, [name: string, landmark: string]>} landmarks on 64 by 64 */
const CITIES = {
  上海: [
    'SHANGHAI',
    'M24,60 L30,46 M40,60 L34,46 M32,2 V12 M25,18 a7,7 0 1 1 14,0 a7,7 0 1 1 -14,0 M29,25 V36 M35,25 V36 M22,42 a10,10 0 1 1 20,0 a10,10 0 1 1 -20,0 M50,60 V24 q4,-10 8,-14 V60 M6,60 V34 H16 V60',
  ],
  北京: [
    'BEIJING',
    'M32,4 V10 M18,22 Q28,18 32,10 Q36,18 46,22Z M14,36 Q22,32 24,22 M50,36 Q42,32 40,22 M14,36 H50 M10,50 Q18,46 19,36 M54,50 Q46,46 45,36 M10,50 H54 M18,50 V60 M28,50 V60 M36,50 V60 M46,50 V60 M6,60 H58',
  ],
  成都: [
    'CHENGDU',
    'M12,36 a20,19 0 1 1 40,0 a20,19 0 1 1 -40,0 M13,26 a7,7 0 1 1 9,-8 M51,26 a7,7 0 1 0 -9,-8 M22,38 q0,-8 6,-7 q2,6 -6,7 M42,38 q0,-8 -6,-7 q-2,6 6,7 M30,42 h4 l-2,2Z M32,44 q-3,5 -6,3 M32,44 q3,5 6,3',
  ],
  重庆: [
    'CHONGQING',
    'M4,46 H60 M16,60 V12 M48,60 V12 M16,14 Q32,50 48,14 M16,14 Q10,34 4,40 M48,14 Q54,34 60,40 M24,46 V28 M32,46 V34 M40,46 V28 M4,58 q5,-4 10,0 t10,0 t10,0 t10,0 t10,0',
  ],
  杭州: [
    'HANGZHOU',
    'M32,4 V10 M24,16 L32,10 L40,16 M22,16 H42 M26,16 V24 M38,16 V24 M18,28 Q24,26 26,24 H38 Q40,26 46,28Z M23,28 V38 M41,28 V38 M14,42 Q21,40 23,38 H41 Q43,40 50,42Z M20,42 V52 M44,42 V52 M6,58 q6,-4 13,0 t13,0 t13,0 t13,0',
  ],
  武汉: [
    'WUHAN',
    'M32,4 V10 M18,20 Q28,18 32,10 Q36,18 46,20 M18,20 H46 M24,20 V28 M40,20 V28 M12,34 Q20,34 24,28 H40 Q44,34 52,34 M12,34 H52 M20,34 V44 M44,34 V44 M8,50 Q16,50 20,44 H44 Q48,50 56,50 M8,50 H56 M16,50 V60 M32,50 V60 M48,50 V60 M8,60 H56',
  ],
  深圳: [
    'SHENZHEN',
    'M32,2 V12 M26,60 V22 L32,12 L38,22 V60 M32,22 V60 M8,60 V36 H18 V60 M46,60 V30 L56,36 V60 M4,60 H60',
  ],
  苏州: [
    'SUZHOU',
    'M16,60 V26 Q16,6 32,6 Q48,6 48,26 V60 M24,60 V32 Q24,18 32,18 Q40,18 40,32 V60 M4,60 H60 M16,36 H24 M40,36 H48 M16,48 H24 M40,48 H48',
  ],
  青岛: [
    'QINGDAO',
    'M30,6 V46 M30,8 Q52,26 52,44 H30 M26,14 Q12,30 12,44 H26Z M8,50 H56 Q52,58 46,58 H18 Q12,58 8,50Z',
  ],
  西安: [
    'XIAN',
    'M32,4 V9 M16,20 Q28,17 32,9 Q36,17 48,20 M16,20 H48 M22,20 V28 M42,20 V28 M10,33 Q18,32 22,28 H42 Q46,32 54,33 M10,33 H54 M18,33 V40 M46,33 V40 M6,60 L10,40 H54 L58,60Z M26,60 V54 a6,6 0 0 1 12,0 V60',
  ],
}

/** @param {string} color */
const logos = (color) =>
  Object.fromEntries(
    Object.entries(CITIES).map(([city, [name, landmark]]) => {
      // The width that word() also returns is left out, because each logo has the same 320 by 72
      // canvas whatever the length of the name. The landmark's 64 by 64 square is moved by 4 and
      // so ends at 68, which leaves 16 before the name at 84 and a margin of 4 below. The name has
      // the 236 from there to the right edge, and nothing here checks that a longer one fits.
      const { shape } = word(name, 21, 11, 42)
      return [
        city,
        svg(
          320,
          72,
          `<g transform="translate(4 4)">${stroke(landmark, color, 2.6)}</g>`,
          `<g transform="translate(84 26)">${fill(shape, color)}</g>`,
        ),
      ]
    }),
  )

/** White for the header picture of the home page, dark for the navigation bar. */
export const headerLogos = logos('#ffffff')
/**
 * Both sets come from the same entries and differ in colour alone, so a city added to CITIES
 * appears in each of them at the same place and size. The keys are the Chinese city names, and
 * build.js turns them into file names, so renaming a key renames the picture in both folders.
 */
export const barLogos = logos('#333333')
