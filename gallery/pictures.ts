/** Shows every icon, picture and animation with its name, in each theme. Only the development server has this page. */
import lottie from 'lottie-web/build/player/lottie_light'
import { PALETTES } from '@/environment/formats'
import glyphNames from '@/static/font/kiticons.json'
import '@/styles/theme.css'
import './pictures.css'

const FIRST_CODE_POINT = 0xe601
/** Light pictures, which need a dark background here. */
const WHITE_ON_DARK =
  /white|vorn|mbtr-model\/qiehuan|toapartment|tomall|lbsChange|cities\/header|overlays|toast-|timeline\/[a-z]+\.|project\/(O|A|M|g)|ufo-light|_head\./i

const pictures = import.meta.glob<string>(
  ['/src/static/**/*.{svg,png,jpg}', '/src/pages/points/static/**/*.{svg,png}'],
  { query: '?url', import: 'default', eager: true },
)
const animations = import.meta.glob<object>('/src/static/animations/*.json', {
  import: 'default',
  eager: true,
})

const search = document.createElement('input')
search.type = 'search'
search.placeholder = 'Search by name'
search.addEventListener('input', () => {
  for (const figure of document.querySelectorAll('figure')) {
    figure.hidden = !figure.title.toLowerCase().includes(search.value.toLowerCase())
  }
})

const themes = Object.values(PALETTES).map((palette) => {
  const button = document.createElement('button')
  button.textContent = palette.themeName
  button.addEventListener('click', () => {
    document.body.className = palette.themeClassName
    document.body.style.background = palette.pageBackgroundColor
    for (const other of themes) other.setAttribute('aria-pressed', String(other === button))
  })
  return button
})

const navigation = document.createElement('nav')
navigation.append(...themes, search)
document.body.append(navigation)
themes[0]?.click()

show(
  'Glyphs',
  76,
  glyphNames.map((name, index) => {
    const glyph = document.createElement('span')
    glyph.className = 'glyph'
    glyph.textContent = String.fromCodePoint(FIRST_CODE_POINT + index)
    return [name, glyph]
  }),
)

const folderOf = (path: string) => path.slice(0, path.lastIndexOf('/'))
for (const folder of new Set(Object.keys(pictures).map(folderOf))) {
  const paths = Object.keys(pictures).filter((path) => folderOf(path) === folder)
  const large = /illustrations|backgrounds|overlays|share|cities|result|robot|space/.test(folder)
  show(
    folder.replace('/src/', ''),
    large ? 180 : 92,
    paths.map((path) => {
      const image = new Image()
      image.loading = 'lazy'
      image.src = pictures[path] ?? ''
      return [path, image]
    }),
  )
}

show(
  'Animations (tap to play again)',
  360,
  Object.entries(animations).map(([path, animationData]) => {
    const container = document.createElement('div')
    container.style.height = '344px'
    const player = lottie.loadAnimation({ container, animationData, loop: false })
    container.addEventListener('click', () => player.goToAndPlay(0))
    return [path, container]
  }),
)

function show(title: string, size: number, items: [name: string, content: HTMLElement][]): void {
  const section = document.createElement('section')
  const heading = document.createElement('h2')
  heading.textContent = title
  const grid = document.createElement('div')
  grid.className = 'pictures'
  grid.style.setProperty('--size', `${size}px`)
  grid.append(
    ...items.map(([path, content]) => {
      const figure = document.createElement('figure')
      figure.title = path
      figure.classList.toggle('dark', WHITE_ON_DARK.test(path))
      const frame = document.createElement('div')
      frame.className = 'frame'
      frame.append(content)
      const caption = document.createElement('figcaption')
      caption.textContent = path.slice(path.lastIndexOf('/') + 1).replace(/\.\w+$/, '')
      figure.append(frame, caption)
      return figure
    }),
  )
  section.append(heading, grid)
  document.body.append(section)
}
