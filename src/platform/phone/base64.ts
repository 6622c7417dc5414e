/** The phone's plugins accept and return binary data in Base64. */
export async function toBase64(content: Blob): Promise<string> {
  const reader = new FileReader()
  await new Promise((resolve, reject) => {
    reader.onload = resolve
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(content)
  })
  const address = reader.result as string
  return address.slice(address.indexOf(',') + 1)
}
