import { ref, type Ref } from 'vue'

/** In pixels: how far the user must pull, and how high the indicator stays while the page refreshes. */
const TRIGGER = 60
const RESISTANCE = 0.4
/** In pixels: shorter movements have no direction yet. iPhones report every single pixel. */
const SLOP = 10

/** On a zoomed page the same gesture moves the page. */
const isZoomed = ref(false)
window.visualViewport?.addEventListener('resize', ({ target }) => {
  isZoomed.value = (target as VisualViewport).scale > 1
})

/** Returns true if everything that scrolls below the finger is at its top. */
function isAtTop(finger: EventTarget | null, page: HTMLElement | null): boolean {
  let part = finger instanceof Element ? finger : null
  while (part && part !== page && part.scrollTop === 0) part = part.parentElement
  return part === page && page?.scrollTop === 0
}

/** Refreshes a page when the user pulls it down from its very top. Shows an indicator until `refresh` is done. */
export function usePullDown(scroller: Readonly<Ref<HTMLElement | null>>, refresh: () => Promise<void>) {
  const pulled = ref(0)
  const isRefreshing = ref(false)
  let start: { x: number; y: number } | undefined

  const touch = {
    touchstart(event: TouchEvent) {
      const [finger, second] = event.touches
      const isReady =
        !isZoomed.value && !isRefreshing.value && !second && isAtTop(event.target, scroller.value)
      start = isReady && finger ? { x: finger.clientX, y: finger.clientY } : undefined
    },
    touchmove(event: TouchEvent) {
      const [finger, second] = event.touches
      // Two fingers zoom.
      if (second) return touch.touchcancel()
      if (!start || !finger) return
      const way = finger.clientY - start.y
      const across = Math.abs(finger.clientX - start.x)
      if (pulled.value === 0 && Math.max(across, Math.abs(way)) < SLOP) return
      // A thumb that swipes sideways moves in an arc.
      if (pulled.value === 0 && across > Math.abs(way)) start = undefined
      else pulled.value = Math.max(0, way) * RESISTANCE
    },
    async touchend() {
      start = undefined
      if (isRefreshing.value) return
      if (pulled.value >= TRIGGER) {
        isRefreshing.value = true
        pulled.value = TRIGGER
        await refresh()
        isRefreshing.value = false
      }
      pulled.value = 0
    },
    /** The system has taken over the touch. */
    touchcancel() {
      start = undefined
      if (!isRefreshing.value) pulled.value = 0
    },
  }
  return { pulled, isRefreshing, isZoomed, touch }
}
