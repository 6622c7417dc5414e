import { onPageLeave, onPageShow } from '@/platform/pages'
import { getBrightness, setBrightness } from '@/platform/screen'

/**
 * Sets the screen to full brightness, so that gates can read the code. Restores the user's setting when the page is
 * covered or left.
 */
export function useFullBrightness(): void {
  let own: number | undefined
  let isInFront = false

  onPageShow(async () => {
    isInFront = true
    own ??= await getBrightness().then(
      (brightness) => Math.round(brightness * 100) / 100,
      () => undefined,
    )
    if (isInFront) set(1)
  })

  function restore(): void {
    if (isInFront && own !== undefined) set(own)
    isInFront = false
  }
  onPageLeave(restore)
}

function set(brightness: number): void {
  // If the phone refuses, the code is still shown.
  setBrightness(brightness).catch(() => undefined)
}
