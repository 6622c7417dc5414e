import {
  hasInjectionContext,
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

/** Returns the page that a component is part of. */
export function usePage(): Page {
  const page = inject(pageKey)
  if (!page) throw new Error('This component is not part of a page')
  return page
}

/** The same for functions that may also run outside of pages. */
export const usePageIfAny = () => (hasInjectionContext() ? inject(pageKey, undefined) : undefined)

/** Runs when the component is mounted, and each time the user returns to the page or to the app. */
export function onPageShow(listener: () => unknown): void {
  const page = usePage()
  onMounted(() => {
    if (page.isShown) listener()
  })
  listen('show', listener)
}

/**
 * Runs when the page is covered, another tab is shown, or the app goes to the background. Doesn't run when the page
 * closes.
 */
export const onPageHide = (listener: () => unknown) => listen('hide', listener)

/** Runs when the page closes. Parts that may be removed earlier use Vue's `onUnmounted`. */
export const onPageUnload = (listener: () => unknown) => listen('unload', listener)

/** Runs when the user no longer sees the page, whether it stays open or closes. */
export function onPageLeave(listener: () => unknown): void {
  onPageHide(listener)
  onPageUnload(listener)
}

/** Runs when the user pulls the page down. The indicator stays until the listener's promise settles. */
export function onPullDownRefresh(listener: () => unknown): void {
  usePage().canBePulled.value = true
  listen('pullDown', listener)
}

/** Adds a share button to the page's native bar, and runs when it is tapped. */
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
