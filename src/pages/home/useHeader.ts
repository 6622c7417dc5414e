import { nextTick, shallowReactive } from 'vue'
import { isMotionReduced } from '@/platform/motion'
import type { Shape } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import type { HeaderMode } from './homePage'

const KEY = 'HOME_HEADER_MODE'

const isMode: Shape<HeaderMode> = (value): value is HeaderMode =>
  ['default', 'dynamics', 'sticky', 'hidden'].includes(value as string)

/** In milliseconds: how long the page moves up when the picture folds away. */
const RISE = 650

export type Header = ReturnType<typeof useHeader>

export function toTop(page: HTMLElement): void {
  page.closest('.scroller')!.scrollTop = 0
}

/** The state of the header. It starts in the last mode that a site has asked for. */
export function useHeader() {
  const header = shallowReactive({
    mode: storage.read(KEY, isMode) ?? 'default',
    /** The user has asked for the picture, which grows to its full height. */
    unfolds: false,
    /** The bar above the picture shows the same texts, so the picture hides them. */
    isBarLegible: false,

    get hasPicture() {
      return header.mode === 'default' || header.mode === 'dynamics'
    },

    /** Applies the mode that a site asks for. */
    follow(mode: HeaderMode) {
      Object.assign(header, { mode, unfolds: false })
      storage.write(KEY, mode)
    },

    setBarLegible(is: boolean) {
      header.isBarLegible = is
    },

    /** Scrolls to the top first: otherwise the browser would scroll the page by the height of the picture. */
    unfold(page: HTMLElement) {
      toTop(page)
      Object.assign(header, { mode: 'dynamics', unfolds: true })
    },

    /** Replaces the picture by the bar, and moves the page up below it. */
    async fold(page: HTMLElement): Promise<void> {
      const before = page.getBoundingClientRect().top
      header.mode = 'sticky'
      await nextTick()
      toTop(page)
      if (isMotionReduced()) return
      const way = before - page.getBoundingClientRect().top
      page.animate([{ transform: `translateY(${way}px)` }, { transform: 'none' }], {
        duration: RISE,
        easing: 'ease-out',
      })
    },
  })
  return header
}
