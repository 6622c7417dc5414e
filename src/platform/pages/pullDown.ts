import { ref, type Ref } from 'vue'

/** How far the finger must pull, and how high the indicator stays while the page refreshes. */
const TRIGGER = 60
const RESISTANCE = 0.4
/** Pixels after which it shows where the finger goes. An iPhone reports each single one. */
const SLOP = 10

/** Whoever has zoomed in moves the page about by the same gesture. */
const isZoomed = ref(false)
window.visualViewport?.addEventListener('resize', ({ target }) => {
  isZoomed.value = (target as VisualViewport).scale > 1
})

/** Whether the page shows its very top where the finger lies. A part of it may scroll by itself. */
function isAtTop(finger: EventTarget | null, page: HTMLElement | null): boolean {
  let part = finger instanceof Element ? finger : null
  while (part && part !== page && part.scrollTop === 0) part = part.parentElement
  return part === page && page?.scrollTop === 0
}

/** The gesture that refreshes a page: pulled from its very top, it shows an indicator until `refresh` is done. */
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
      // Two zoom.
      if (second) return touch.touchcancel()
      if (!start || !finger) return
      const way = finger.clientY - start.y
      const across = Math.abs(finger.clientX - start.x)
      if (pulled.value === 0 && Math.max(across, Math.abs(way)) < SLOP) return
      // Who turns a strip moves his thumb in an arc.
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
    /** The phone has taken the finger for something of its own. */
    touchcancel() {
      start = undefined
      if (!isRefreshing.value) pulled.value = 0
    },
  }
  return { pulled, isRefreshing, isZoomed, touch }
}
