/** Whether the user gave up what the phone was to do for him. All bindings put "cancel" into their words then. */
export function isCancelled(failure: unknown): boolean {
  return failure instanceof Error && failure.message.includes('cancel')
}
