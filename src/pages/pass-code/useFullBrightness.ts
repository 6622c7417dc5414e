import { onPageHide, onPageShow, onPageUnload } from '@/platform/pages'
import { getBrightness, setBrightness } from '@/platform/screen'

/** Gates read a bright screen best. The user gets his own brightness back when the page leaves the front. */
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
  onPageHide(restore)
  onPageUnload(restore)
}

function set(brightness: number): void {
  // A phone that refuses shows the code all the same.
  setBrightness(brightness).catch(() => undefined)
}
