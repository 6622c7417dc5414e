/** Rejects with "setClipboardData:fail" when the browser doesn't allow it. */
export async function copyText(text: string): Promise<void> {
  try {
    // Pages served without TLS have no clipboard of this kind.
    await navigator.clipboard.writeText(text)
  } catch {
    if (!copySelection(text)) throw new Error('setClipboardData:fail')
  }
}

function copySelection(text: string): boolean {
  const field = document.createElement('textarea')
  field.value = text
  field.readOnly = true
  field.style.cssText = 'position:fixed;opacity:0'
  document.body.append(field)
  field.select()
  const isCopied = document.execCommand('copy')
  field.remove()
  return isCopied
}
