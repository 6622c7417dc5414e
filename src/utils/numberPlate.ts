/** Puts a dot after the region: "沪A·12345". */
export function formatNumberPlate(plate: string): string {
  return plate.replace(/^(..)(?=.)/, '$1·')
}
