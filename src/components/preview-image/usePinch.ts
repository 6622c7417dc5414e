import { ref } from 'vue'

const SMALLEST = 0.5
const LARGEST = 10

type Fingers = readonly [Touch, Touch]

/** Zooms the content of a scrolling area with two fingers. The point between the fingers stays in place. */
export function usePinch() {
  const scale = ref(1)
  let start: { distance: number; scale: number } | undefined

  function grab({ touches }: TouchEvent): void {
    start = touches.length === 2 ? { distance: distanceOf(fingers(touches)), scale: scale.value } : undefined
  }

  function pinch(event: TouchEvent): void {
    if (!start || event.touches.length !== 2) return
    event.preventDefault()
    const pair = fingers(event.touches)
    const wanted = (start.scale * distanceOf(pair)) / start.distance
    const next = Math.min(LARGEST, Math.max(SMALLEST, wanted))
    const growth = next / scale.value
    scale.value = next

    const area = event.currentTarget as HTMLElement
    const [x, y] = middleOf(pair)
    const [left, top] = [(area.scrollLeft + x) * growth - x, (area.scrollTop + y) * growth - y]
    // The area can only scroll that far after the picture has grown.
    requestAnimationFrame(() => area.scrollTo(left, top))
  }

  return { scale, grab, pinch, reset: () => (scale.value = 1) }
}

const fingers = (touches: TouchList) => [...touches] as unknown as Fingers

function distanceOf([one, other]: Fingers): number {
  return Math.hypot(one.clientX - other.clientX, one.clientY - other.clientY)
}

function middleOf([one, other]: Fingers): [x: number, y: number] {
  return [(one.clientX + other.clientX) / 2, (one.clientY + other.clientY) / 2]
}
