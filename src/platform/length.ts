/** Converts a length of the designs, which are 750 units wide. One `rem` is 100 units. */
export function rpx(units: number): string {
  return `${units / 100}rem`
}

/** Converts a length given as a text: "64rpx" becomes `rem`, other units stay as they are. */
export function cssLength(length: string): string {
  return length.replace(/(-?[\d.]+)rpx/g, (_, units: string) => rpx(Number(units)))
}
