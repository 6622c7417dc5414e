/** Sets the region of a plate apart from its number. */
export function formatNumberPlate(plate: string): string {
  return plate.replace(/^(..)(?=.)/, '$1·')
}
