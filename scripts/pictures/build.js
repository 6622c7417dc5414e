// @ts-check
/**
 * Writes all pictures and animations of the app and its icon font: `npm run pictures`. Each module in this folder draws
 * one kind of picture as SVG. PNG and JPG files are made from that, and their SVG is kept in `originals`.
 */
import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { dirname, join } from 'node:path'
import { hostAnimations, localAnimations } from './animations.js'
import { barLogos, headerLogos } from './cities.js'
import { features, getStartedBlack } from './features.js'
import { makeFont } from './font.js'
import { glyphs } from './glyphs.js'
import { hostIcons, localIcons } from './icons.js'
import { faceRules, scenes, ufo } from './illustrations.js'
import { ANDROID_ICON, androidIcon, IPHONE_ICON, iphoneIcon, phonePictures } from './phones.js'
import { photos } from './photos.js'
import { pointsIcons } from './points.js'
import { houses, portraits, tiles } from './portraits.js'
import { openRenderer } from './render.js'
import { tabIcons } from './tabIcons.js'

/**
 * Two folders up from this one, so every path handed to write() counts from there and the script
 * gives the same result from any working directory.
 */
const root = join(import.meta.dirname, '../..')
const originals = 'scripts/pictures/originals'
/**
 * The resolved path names the package's entry file, so the first `..` removes the file name and
 * the second its folder. This needs the entry to lie exactly one folder below the package root,
 * where LICENSE is read.
 */
const iconSet = join(createRequire(import.meta.url).resolve('@phosphor-icons/core'), '../..')

/**
 * @param {string} path
 * @param {string | Uint8Array} content
 */
function write(path, content) {
  const file = join(root, path)
  mkdirSync(dirname(file), { recursive: true })
  writeFileSync(file, content)
}

/**
 * @param {string} folder
 * @param {Record<string, string>} pictures by their names without extension
 */
function writeAll(folder, pictures, extension = 'svg') {
  // A name may hold slashes, since write() creates the folders: `account/developing` ends up as
  // src/static/img/account/developing.svg.
  for (const [name, picture] of Object.entries(pictures)) write(`${folder}/${name}.${extension}`, picture)
}

write('src/static/LICENSE.phosphor-icons.txt', readFileSync(join(iconSet, 'LICENSE')))
write('src/static/font/kiticons.woff', makeFont())
write(
  'src/static/font/kiticons.json',
  `${JSON.stringify(
    glyphs.map(([name]) => name),
    null,
    2,
  )}\n`,
)
writeAll('src/static', { 'getStarted-black': getStartedBlack })
writeAll('src/static/icons', {
  ...localIcons,
  'network-error': scenes.networkError,
  'ufo-dark': ufo('#f9e6c6'),
  'ufo-light': ufo('#fff4da66'),
})
// Names must differ across these sets, because a later spread silently replaces an earlier picture
// of the same name.
writeAll('src/static/img', {
  ...features,
  ...portraits,
  ...houses,
  ...tiles,
  'account/developing': scenes.developing,
  'payment/access-success': scenes.invited,
  'payment/not-paid': scenes.notPaid,
  'space/evaluate-success': scenes.rated,
  'parking/no-parking-orders': scenes.noParkingOrders,
})
writeAll('src/static/img/icons', { ...hostIcons, ...tabIcons })
writeAll('src/static/img/illustrations', faceRules)
writeAll('src/static/img/home/cities/header', headerLogos)
writeAll('src/static/img/home/cities/bar', barLogos)
writeAll('src/pages/points/static', pointsIcons)
writeAll('src/static/animations', localAnimations, 'json')
writeAll('public/tev/tev-for-consumer/static/media', hostAnimations, 'json')
write(ANDROID_ICON, androidIcon)

// Emptied before the loop below refills it, so originals of dropped photos vanish; `force` lets a
// first run pass without the folder.
rmSync(join(root, originals), { recursive: true, force: true })
const renderer = await openRenderer()
for (const [path, { svg, width, height }] of Object.entries(photos)) {
  // The method is called without its renderer, so neither may rely on `this`. Any ending other
  // than .jpg gets PNG data.
  const draw = path.endsWith('.jpg') ? renderer.jpg : renderer.png
  write(`src/${path}`, await draw(svg, width, height))
  // Only the last extension is swapped, so two photos that differ in nothing else would share one
  // original.
  write(`${originals}/${path.replace(/\.\w+$/, '.svg')}`, svg)
}
for (const [path, { svg, width, height }] of Object.entries(phonePictures)) {
  write(path, await renderer.png(svg, width, height))
}
// App icons for iOS may not have transparency, hence the separate method.
write(IPHONE_ICON, await renderer.opaquePng(iphoneIcon, 1024, 1024))
await renderer.close()
