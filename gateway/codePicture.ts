import { createHash } from 'node:crypto'

const SIZE = 25
const MARK = 7

/** Returns the source of a picture that looks like the QR code of a text. */
export function codePicture(text: string): string {
  const bits = createHash('shake256', { outputLength: Math.ceil(SIZE ** 2 / 8) })
    .update(text)
    .digest()
  const isDark = (x: number, y: number) => markAt(x, y) ?? isSet(bits, y * SIZE + x)
  let dots = ''
  for (let y = 0; y < SIZE; y += 1) {
    for (let x = 0; x < SIZE; x += 1) if (isDark(x, y)) dots += `M${x} ${y}.5h1`
  }
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-2 -2 ${SIZE + 4} ${SIZE + 4}" shape-rendering="crispEdges"><path fill="#fff" d="M-2-2h${SIZE + 4}v${SIZE + 4}h-${SIZE + 4}z"/><path stroke="#000" d="${dots}"/></svg>`
  return `data:image/svg+xml,${encodeURIComponent(picture)}`
}

/** The squares in three corners, with a light border. */
function markAt(x: number, y: number): boolean | undefined {
  const far = SIZE - MARK
  for (const [left, top] of [
    [0, 0],
    [far, 0],
    [0, far],
  ] as const) {
    const distance = Math.max(Math.abs(x - left - 3), Math.abs(y - top - 3))
    if (distance <= 4) return distance !== 2 && distance !== 4
  }
  return undefined
}

function isSet(bits: Buffer, index: number): boolean {
  return ((bits[index >> 3]! >> (index & 7)) & 1) === 1
}
