import { pictureMap } from './pictureMap'

const pictures = import.meta.glob<string>('./img/home/{backgrounds,overlays,cities}/**/*', {
  query: '?url',
  import: 'default',
  eager: true,
})

const folder = (name: string) => {
  const path = `./img/home/${name}`
  return pictureMap(
    Object.fromEntries(Object.entries(pictures).filter(([file]) => file.startsWith(`${path}/`))),
    path,
  )
}

/** By group of projects: "./office_building/night.jpg". The folder is the theme's `name`. */
export const headerBackgrounds = {
  'muta-talne': folder('backgrounds/muta-talne'),
  dlwa: folder('backgrounds/dlwa'),
  mbtr: folder('backgrounds/mbtr'),
  common: folder('backgrounds/common'),
}

/** Clouds, the sun or stars above the background: "./night.png". */
export const periodOverlayMap = folder('overlays')

/** By the city's Chinese name. White for the header picture, dark for the compact bars. */
export const headerCityLogoMap = folder('cities/header')
export const barCityLogoMap = folder('cities/bar')
