import { ANSWERS_KEY, presetAnswer } from './devicePanel'
import { isTextRecord } from './shapes'
import { storage } from './storage'

/** The brightness of the screen, from 0 to 1. Browsers can't read it; tests can store an answer. */
export async function getBrightness(): Promise<number> {
  const brightness = presetAnswer('brightness')
  if (brightness === undefined) throw new Error('getScreenBrightness:fail not supported')
  return Number(brightness)
}

export async function setBrightness(brightness: number): Promise<void> {
  await getBrightness()
  storage.write(ANSWERS_KEY, { ...storage.read(ANSWERS_KEY, isTextRecord), brightness: String(brightness) })
}

/** Scrolls an element into the middle of its scroll container. Containers further out don't scroll. */
export function scrollToElement(element: Element): void {
  const box = element.parentElement
  if (!box) return
  const inner = element.getBoundingClientRect()
  const outer = box.getBoundingClientRect()
  box.scrollBy({
    top: inner.top + inner.height / 2 - outer.top - outer.height / 2,
    left: inner.left + inner.width / 2 - outer.left - outer.width / 2,
  })
}
