import { getSystemInfo } from '@/platform/system'

/** Converts pixels into units of the design, which is 750 units wide. */
export function pxToRpx(pixels: number): number {
  const { screenWidth } = getSystemInfo()
  const factor = screenWidth ? 750 / screenWidth : 2
  return Number((pixels * factor).toFixed(5))
}
