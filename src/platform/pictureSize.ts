/** Returns the size of a local picture in pixels. Rejects if the file can't be read as a picture. */
export async function sizeOfPicture(path: string): Promise<{ width: number; height: number }> {
  const picture = new Image()
  picture.src = path
  await picture.decode()
  return { width: picture.naturalWidth, height: picture.naturalHeight }
}
