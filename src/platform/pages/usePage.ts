import {
  inject,
  onBeforeUnmount,
  onMounted,
  toValue,
  watch,
  type InjectionKey,
  type MaybeRefOrGetter,
} from 'vue'
import type { Page, PageEvent, PageListener } from './page'
import { openLayer } from './stack'

export const pageKey: InjectionKey<Page> = Symbol('page')

/** The page that a component is part of. */
export function usePage(): Page {
  const page = inject(pageKey)
  if (!page) throw new Error('This component is not part of a page')
  return page
}

/** Runs at the first show, when the component stands, and at every return to the page. */
export function onPageShow(listener: () => unknown): void {
  const page = usePage()
  onMounted(() => {
    if (page.isShown) listener()
  })
  listen('show', listener)
}

/** The page was covered, another tab chosen, or the app left. Not called when the page closes. */
export const onPageHide = (listener: () => unknown) => listen('hide', listener)

/** The page closes. A part that may go earlier uses Vue's `onUnmounted`. */
export const onPageUnload = (listener: () => unknown) => listen('unload', listener)

/** The page was pulled down. Its refresh indicator stays until the listener's promise is settled. */
export function onPullDownRefresh(listener: () => unknown): void {
  usePage().canBePulled.value = true
  listen('pullDown', listener)
}

/** The user wants to share the page: puts a button for that into its native bar. */
export function onPageShare(listener: () => unknown): void {
  usePage().canBeShared.value = true
  listen('share', listener)
}

export const onPageScroll = (listener: PageListener) => listen('scroll', listener)

function listen(event: PageEvent, listener: PageListener): void {
  const stop = usePage().on(event, listener)
  onBeforeUnmount(stop)
}

/** "Back" first closes something unfolded within this page, such as a filter. Sheets and dialogs register themselves. */
export function useBackLayer(isOpen: MaybeRefOrGetter<boolean>, close: () => void): void {
  const page = usePage()
  let remove: (() => void) | undefined
  const update = (open: boolean) => {
    remove?.()
    remove = open ? openLayer({ page, close }) : undefined
  }
  watch(() => toValue(isOpen), update, { immediate: true })
  onBeforeUnmount(() => update(false))
}
