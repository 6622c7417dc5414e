/** The file that an address ends in; empty when it ends in none. */
export function getFilename(url: string): string {
  const name = url.slice(url.lastIndexOf('/') + 1)
  return name.includes('.') ? name : ''
}

/** "pdf" of "report.final.pdf"; a name without a dot gives itself. */
export function getFileExt(name: string): string {
  return name.slice(name.lastIndexOf('.') + 1)
}

/** "report.final" of "report.final.pdf". */
export function getFileName(name: string): string {
  return name.replace(/\.[^.]+$/, '')
}
