import { nextTick, shallowReactive } from 'vue'
import { isMotionReduced } from '@/platform/motion'
import type { Shape } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import type { HeaderMode } from './homePage'

const KEY = 'HOME_HEADER_MODE'

const isMode: Shape<HeaderMode> = (value): value is HeaderMode =>
  ['default', 'dynamics', 'sticky', 'hidden'].includes(value as string)

/** Milliseconds in which the page comes up when the picture makes room. */
const RISE = 650

export type Header = ReturnType<typeof useHeader>

export function toTop(page: HTMLElement): void {
  page.closest('.scroller')!.scrollTop = 0
}

/** The look of the header. It begins as the last one that a site has asked for. */
export function useHeader() {
  const header = shallowReactive({
    mode: storage.read(KEY, isMode) ?? 'default',
    /** The user has asked for the picture, which grows into its place. */
    unfolds: false,
    /** The bar above the picture says the same in its place. */
    barSpeaks: false,

    get hasPicture() {
      return header.mode === 'default' || header.mode === 'dynamics'
    },

    /** For what a site asks for. */
    follow(mode: HeaderMode) {
      Object.assign(header, { mode, unfolds: false })
      storage.write(KEY, mode)
    },

    letBarSpeak(is: boolean) {
      header.barSpeaks = is
    },

    /** From the page's top: the browser would move a page that has left it on by what grows there. */
    unfold(page: HTMLElement) {
      toTop(page)
      Object.assign(header, { mode: 'dynamics', unfolds: true })
    },

    /** The bar takes the picture's place, and the page below comes up to it. */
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
