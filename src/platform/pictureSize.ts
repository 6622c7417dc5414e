/** Pixels of a local picture. Rejects when it can't be read as one. */
export async function sizeOfPicture(path: string): Promise<{ width: number; height: number }> {
  const picture = new Image()
  picture.src = path
  await picture.decode()
  return { width: picture.naturalWidth, height: picture.naturalHeight }
}
