/** Shared by all bars: creating a canvas and reading styles would cost each page some milliseconds. */
let ruler: CanvasRenderingContext2D | null | undefined

/**
 * Returns the width of a title in units of its font size. Measures it on a canvas, which needs no layout of the page.
 */
export function titleWidth(title: string): number {
  if (ruler === undefined) {
    ruler = document.createElement('canvas').getContext('2d')
    if (ruler) ruler.font = `500 100px ${getComputedStyle(document.body).fontFamily}`
  }
  return ruler ? Math.max(1, ruler.measureText(title).width / 100) : 1
}
