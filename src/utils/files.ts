/** The file name at the end of an address, without the query, or an empty text if there is none. */
export function getFilename(url: string): string {
  // Local paths have the name after a "#". There a "?" is part of it.
  const path = url.replace(/^([^?#]*)\?[^#]*/, '$1')
  const name = path.slice(path.lastIndexOf('/') + 1)
  return name.includes('.') ? name : ''
}

/** "pdf" of "report.final.pdf". Returns the whole name if it has no dot. */
export function getFileExt(name: string): string {
  return name.slice(name.lastIndexOf('.') + 1)
}

/** "report.final" of "report.final.pdf". */
export function getFileName(name: string): string {
  return name.replace(/\.[^.]+$/, '')
}
