/** One for all bars: a new one, and the page's styles, would cost each page some milliseconds. */
let ruler: CanvasRenderingContext2D | null | undefined

/** In units of its font size. Measured on a canvas, for which the page needs no layout. */
export function titleWidth(title: string): number {
  if (ruler === undefined) {
    ruler = document.createElement('canvas').getContext('2d')
    if (ruler) ruler.font = `500 100px ${getComputedStyle(document.body).fontFamily}`
  }
  return ruler ? Math.max(1, ruler.measureText(title).width / 100) : 1
}
