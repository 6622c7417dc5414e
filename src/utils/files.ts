/** The file name at the end of an address, or an empty text if there is none. */
export function getFilename(url: string): string {
  const name = url.slice(url.lastIndexOf('/') + 1)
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
