export interface VisibilityOptions {
  selector?: string
  /** The part of an element that must be visible. */
  threshold?: number
  delayInSecond?: number
  /** In pixels: enlarges the observed part of the screen. */
  margin?: { bottom: number }
}

/**
 * Reports which elements of a page the user has seen: those that stay visible for the delay, and those that are visible
 * when the page hasn't moved for that time. The page must disconnect the observer when it closes.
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
