export interface VisibilityOptions {
  selector?: string
  /** Share of an element that must be in view. */
  threshold?: number
  delayInSecond?: number
  /** Pixels by which the watched part of the screen is larger. */
  margin?: { bottom: number }
}

/**
 * Tells which elements of a page the user has seen: those that stayed in view for the delay, and those that were in
 * view when nothing moved for so long. Disconnect the observer when the page goes.
 */
export function getVisibilityObserver(
  page: ParentNode,
  onVisible: (id: string, observation: IntersectionObserverEntry) => void,
  {
    selector = '.watch-me',
    threshold = 0.5,
    delayInSecond = 1,
    margin = { bottom: 0 },
  }: VisibilityOptions = {},
): { disconnect(): void } {
  const delay = delayInSecond * 1000
  const visible = new Map<string, IntersectionObserverEntry>()
  let timer: ReturnType<typeof setTimeout> | undefined

  const observer = new IntersectionObserver(
    (observations) => {
      for (const observation of observations) {
        const { id } = observation.target
        const since = visible.get(id)
        if (observation.intersectionRatio > threshold) visible.set(id, observation)
        else if (since) {
          visible.delete(id)
          if (observation.time - since.time >= delay) onVisible(id, since)
        }
      }
      clearTimeout(timer)
      timer = setTimeout(() => {
        const seen = [...visible]
        visible.clear()
        for (const [id, observation] of seen) onVisible(id, observation)
      }, delay)
    },
    { threshold, rootMargin: `0px 0px ${margin.bottom}px` },
  )
  for (const element of page.querySelectorAll(selector)) observer.observe(element)

  return {
    disconnect() {
      clearTimeout(timer)
      observer.disconnect()
    },
  }
}
