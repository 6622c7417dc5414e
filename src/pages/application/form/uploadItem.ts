import { nameOfFile } from '@/platform/files'

/** An uploaded file as applications contain it. */
export interface UploadItem {
  name: string
  url: string
  /** "pdf"; empty for a file without an ending. */
  type: string
  status: 'done'
  uid: string
}

/** `position` is the number of files before it in the field. */
export function uploadItem(
  url: string,
  position: number,
  name = decodeURIComponent(nameOfFile(url)),
): UploadItem {
  return { name, url, type: endingOf(url), status: 'done', uid: `${Date.now()}-${position}` }
}

/**
 * Returns "pdf" for "https://files.example/a.b/report.pdf", and an empty text for "https://files.example/a.b/report".
 */
export function endingOf(address: string): string {
  const name = nameOfFile(address)
  return name.includes('.') ? name.slice(name.lastIndexOf('.') + 1) : ''
}
