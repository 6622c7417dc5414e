import { Directory, Filesystem } from '@capacitor/filesystem'
import { toBase64 } from './base64'

/**
 * In bytes: how much the web view passes on at once. A whole video as one text needs more memory than phones give an
 * app.
 */
export const LARGEST_PIECE = 3_000_000

/** Writes a file that the phone may delete, and resolves with its address. */
export async function writeTemporaryFile(path: string, content: Blob): Promise<string> {
  const file = { path, directory: Directory.Cache, recursive: true }
  const pieceAt = (start: number) => toBase64(content.slice(start, start + LARGEST_PIECE))
  const { uri } = await Filesystem.writeFile({ ...file, data: await pieceAt(0) })
  for (let start = LARGEST_PIECE; start < content.size; start += LARGEST_PIECE) {
    await Filesystem.appendFile({ ...file, data: await pieceAt(start) })
  }
  return uri
}

/** Ignores a missing file. */
export const removeTemporaryFile = (path: string) =>
  Filesystem.deleteFile({ path, directory: Directory.Cache }).catch(() => undefined)
