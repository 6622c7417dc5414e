// @ts-check
/**
 * Makes the video that greets users of Zephra sites: `node scripts/pictures/film.js`. This is a script of its own
 * because it needs ffmpeg.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { join } from 'node:path'
import { chromium } from 'playwright-core'
import { word } from './letters.js'
import { skyline } from './skyline.js'
import { fill } from './svg.js'

const WIDTH = 750
const HEIGHT = 420
const FRAMES_PER_SECOND = 25
const SECONDS = 6
const target = join(import.meta.dirname, '../../public/tev/tev-for-consumer/static/hello-zephra.mp4')

const hello = word('HELLO', 20, 9, 90)
const zephra = word('ZEPHRA', 52, 8, 74)
const title = (/** @type {ReturnType<typeof word>} */ text, /** @type {number} */ y) =>
  `<g transform="translate(${(WIDTH - text.width) / 2} ${y})">${fill(text.shape, '#ffffff')}</g>`

const browser = await chromium.launch({
  executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
  args: ['--no-sandbox'],
})
const page = await browser.newPage({ viewport: { width: WIDTH, height: HEIGHT } })
await page.setContent(`<style>
  body { margin: 0; background: #0d0e12; overflow: hidden }
  #city { position: absolute; top: -262px; width: ${WIDTH}px; filter: grayscale(1) brightness(.9) }
  #title { position: absolute; inset: 0 }
</style>
<div id="city">${skyline('common', 'apartment', 'night')}</div>
<svg id="title" viewBox="0 0 ${WIDTH} ${HEIGHT}">${title(hello, 56)}${title(zephra, 98)}</svg>`)

const ffmpeg = spawn(
  'ffmpeg',
  `-y -loglevel error -f image2pipe -c:v mjpeg -framerate ${FRAMES_PER_SECOND} -i - -c:v libx264 -preset veryslow -crf 27 -pix_fmt yuv420p -movflags +faststart ${target}`.split(
    ' ',
  ),
  { stdio: ['pipe', 'inherit', 'inherit'] },
)
for (let frame = 0; frame < SECONDS * FRAMES_PER_SECOND; frame++) {
  // Zooms in and out again. The last frame is like the first one, so that the video can run in a loop.
  const progress = (1 - Math.cos((2 * Math.PI * frame) / (SECONDS * FRAMES_PER_SECOND))) / 2
  await page.evaluate((amount) => {
    const [city, text] = ['city', 'title'].map((id) => document.getElementById(id))
    if (city) city.style.transform = `scale(${1.02 + amount * 0.09})`
    if (text) text.style.opacity = String(Math.min(1, amount * 1.8))
  }, progress)
  ffmpeg.stdin.write(await page.screenshot({ type: 'jpeg', quality: 95 }))
}
ffmpeg.stdin.end()
await once(ffmpeg, 'close')
await browser.close()
