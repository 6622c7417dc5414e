import { getSystemInfo } from '@/platform/system'

/** A length on the screen in the units of the designs, which are 750 wide. */
export function pxToRpx(pixels: number): number {
  const { screenWidth } = getSystemInfo()
  const factor = screenWidth ? 750 / screenWidth : 2
  return Number((pixels * factor).toFixed(5))
}
