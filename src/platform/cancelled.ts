/** Returns true if the user has cancelled. On all platforms, the message of such an error contains "cancel". */
export function isCancelled(failure: unknown): boolean {
  return failure instanceof Error && failure.message.includes('cancel')
}
