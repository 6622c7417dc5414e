import { nameOfFile } from '@/platform/files'

/** A stored file, as applications carry it. */
export interface UploadItem {
  name: string
  url: string
  /** "pdf"; empty for a file without an ending. */
  type: string
  status: 'done'
  uid: string
}

/** `position`: how many files the field holds before it. */
export function uploadItem(url: string, position: number, name = nameOfFile(url)): UploadItem {
  return { name, url, type: endingOf(url), status: 'done', uid: `${Date.now()}-${position}` }
}

/** "pdf" of "https://files.example/a.b/report.pdf", nothing of "https://files.example/a.b/report". */
export function endingOf(address: string): string {
  const name = nameOfFile(address)
  return name.includes('.') ? name.slice(name.lastIndexOf('.') + 1) : ''
}

/** The object store gives addresses as they are written for people: the file's name may hold blanks and more. */
export function encodeFileName(address: string): string {
  const name = nameOfFile(address)
  return address.slice(0, address.length - name.length) + encodeURIComponent(name)
}
