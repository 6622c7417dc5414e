/** What a link or another app handed over when it opened the app. */
export interface OpenOptions {
  query?: Record<string, string>
  referrerInfo?: { extraData?: Record<string, unknown> }
  /** The link was followed before, and the app has only started anew at its address. */
  isAgain?: boolean
}

export interface AppLife {
  launch(options: OpenOptions): void
  /** Answers whether the app goes on. After a long absence it starts anew instead. */
  show(options: OpenOptions): boolean
  hide(): void
}

/** Only an entry of the browser's history at which the app has been has anything to tell. */
const isAgain = history.state !== null

/**
 * Runs the app's own lifecycle. Options come with the launch and with the show that the same link caused;
 * every later show has none.
 */
export function startAppLife(life: AppLife): void {
  const options: OpenOptions = {
    query: Object.fromEntries(new URLSearchParams(location.search)),
    isAgain,
  }
  life.launch(options)
  life.show(options)
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) life.hide()
    else life.show({})
  })
}

/** Errors that nothing caught, whether thrown or rejected. What isn't an error after all stays out of the console. */
export function onUncaught(isError: (error: unknown) => boolean): void {
  const look = (event: Event, error: unknown) => isError(error) || event.preventDefault()
  addEventListener('error', (event) => look(event, event.error ?? event.message))
  addEventListener('unhandledrejection', (event) => look(event, event.reason))
}
