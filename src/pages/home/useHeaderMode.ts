import { nextTick, ref, watch, type Ref } from 'vue'
import { onPageScroll } from '@/platform/pages'
import type { Shape } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import type { HeaderMode, HomePage } from './homePage'

const KEY = 'HOME_HEADER_MODE'

const isMode: Shape<HeaderMode> = (value): value is HeaderMode =>
  ['default', 'dynamics', 'sticky', 'hidden'].includes(value as string)

export const rememberedMode = () => storage.read(KEY, isMode) ?? 'default'

/** How far, in pixels, the page moves before its large header makes room. */
const REACH = 200
/** Milliseconds in which the cards then come up. */
const RISE = 650

/**
 * The look of the header: the one that the site has chosen, until the user folds the header up or down. `cards` is what
 * follows the header.
 */
export function useHeaderMode(
  page: Readonly<Ref<HomePage | undefined>>,
  cards: Readonly<Ref<HTMLElement | null>>,
) {
  const mode = ref(page.value?.mode ?? rememberedMode())
  /** The large header was asked for, and grows into its place. */
  const unfolds = ref(false)

  watch(page, (now, before) => {
    if (now && now.mode === before?.mode) return
    mode.value = now?.mode ?? 'default'
    unfolds.value = false
    if (now) storage.write(KEY, now.mode)
  })

  onPageScroll((top) => {
    if (mode.value === 'dynamics' && top > REACH) void fold()
  })

  async function fold(): Promise<void> {
    const element = cards.value!
    const before = element.getBoundingClientRect().top
    mode.value = 'sticky'
    await nextTick()
    element.closest('.scroller')!.scrollTop = 0
    if (matchMedia('(prefers-reduced-motion: reduce)').matches) return
    const way = before - element.getBoundingClientRect().top
    element.animate([{ transform: `translateY(${way}px)` }, { transform: 'none' }], {
      duration: RISE,
      easing: 'ease-out',
    })
  }

  function unfold(): void {
    mode.value = 'dynamics'
    unfolds.value = true
  }

  return { mode, unfolds, unfold }
}
