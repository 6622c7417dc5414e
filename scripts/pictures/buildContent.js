// @ts-check
/** Writes the pictures that the local gateway serves: `node scripts/pictures/buildContent.js`. */
import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { contentPictures } from './content.js'
import { openRenderer } from './render.js'

const folder = join(import.meta.dirname, '../../gateway/pictures')
mkdirSync(folder, { recursive: true })

const renderer = await openRenderer()
// Each key becomes the file name unchanged, as in `ball-visitor.webp`. The folder is not emptied
// first, so the file of a renamed picture stays until someone deletes it.
for (const [name, { svg, width, height }] of Object.entries(contentPictures)) {
  writeFileSync(join(folder, `${name}.webp`), await renderer.webp(svg, width, height))
}
await renderer.close()
