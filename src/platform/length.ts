/** Designs are 750 units wide; the style sheet makes one rem of a hundred of them. */
export function rpx(units: number): string {
  return `${units / 100}rem`
}

/** For lengths that arrive as texts: "64rpx" becomes what the browser understands, the rest stays. */
export function cssLength(length: string): string {
  return length.replace(/(-?[\d.]+)rpx/g, (_, units: string) => rpx(Number(units)))
}
