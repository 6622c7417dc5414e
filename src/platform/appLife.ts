/** What a link or another app passed on when it opened the app. */
export interface OpenOptions {
  query?: Record<string, string>
  referrerInfo?: { extraData?: Record<string, unknown> }
}

export interface AppLife {
  launch(options: OpenOptions): void
  /** Returns false if the app restarts instead, after a long absence. */
  show(options: OpenOptions): boolean
  hide(): void
}

/** Calls the app's lifecycle functions. `options` are only set for the launch and for the first `show`. */
export function startAppLife(life: AppLife): void {
  const options: OpenOptions = { query: Object.fromEntries(new URLSearchParams(location.search)) }
  life.launch(options)
  life.show(options)
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) life.hide()
    else life.show({})
  })
}

/**
 * Handles errors and rejections that nothing has caught. If `isError` returns false, the browser doesn't log them
 * either.
 */
export function onUncaught(isError: (error: unknown) => boolean): void {
  const look = (event: Event, error: unknown) => isError(error) || event.preventDefault()
  addEventListener('error', (event) => look(event, event.error ?? event.message))
  addEventListener('unhandledrejection', (event) => look(event, event.reason))
}
