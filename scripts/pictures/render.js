// @ts-check
/** Turns SVG into PNG, JPG and WebP files with Chromium. */
import { chromium } from 'playwright-core'
import UPNG from 'upng-js'

/** Number of colours in a PNG. More aren't needed for flat shapes with soft edges. */
const COLORS = 256

export async function openRenderer() {
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
    args: ['--no-sandbox'],
  })
  const page = await browser.newPage()

  /**
   * @param {string} svg
   * @param {number} width
   * @param {number} height
   */
  async function show(svg, width, height) {
    await page.setViewportSize({ width, height })
    await page.setContent(
      `<style>body{margin:0}svg{display:block;width:${width}px;height:${height}px}</style>${svg}`,
    )
  }

  return {
    /**
     * @param {string} svg
     * @param {number} width
     * @param {number} height
     */
    async png(svg, width, height) {
      await show(svg, width, height)
      const picture = UPNG.decode(new Uint8Array(await page.screenshot({ omitBackground: true })).buffer)
      return new Uint8Array(UPNG.encode(UPNG.toRGBA8(picture), width, height, COLORS))
    },

    /**
     * Without transparency, since Apple refuses transparent app icons.
     * @param {string} svg
     * @param {number} width
     * @param {number} height
     */
    async opaquePng(svg, width, height) {
      await show(svg, width, height)
      return page.screenshot()
    },

    /**
     * @param {string} svg
     * @param {number} width
     * @param {number} height
     * @param {number} [quality]
     */
    async jpg(svg, width, height, quality = 82) {
      await show(svg, width, height)
      return page.screenshot({ type: 'jpeg', quality })
    },

    /**
     * With transparency, and half the size of the other formats.
     * @param {string} svg
     * @param {number} width
     * @param {number} height
     * @param {number} [quality]
     */
    async webp(svg, width, height, quality = 82) {
      await show(svg, width, height)
      const devtools = await page.context().newCDPSession(page)
      await devtools.send('Emulation.setDefaultBackgroundColorOverride', {
        color: { r: 0, g: 0, b: 0, a: 0 },
      })
      const { data } = await devtools.send('Page.captureScreenshot', { format: 'webp', quality })
      await devtools.detach()
      return Buffer.from(data, 'base64')
    },

    close: () => browser.close(),
  }
}
