/** Starts the app afresh, as if the user had closed and opened it. */
export function restart(): void {
  location.replace(location.pathname + location.search)
}

/** A browser tab can't close itself; phones end the app. */
export function quit(): void {}

/** Web addresses and those of the App Store. */
export const isOutsideAddress = (address: string) => /^(https?|itms-apps):\/\//i.test(address)

/** Opens an address outside the app. Others than `isOutsideAddress` are refused. */
export function openOutside(address: string): boolean {
  if (!isOutsideAddress(address)) return false
  // With "noopener" the browser wouldn't tell whether it has opened anything.
  const site = open(address, '_blank')
  if (site) site.opener = null
  // Safari opens no window for a page that has waited since the tap. Back leads from there to the app.
  else location.assign(address)
  return true
}

export type UiStyle = 'light' | 'dark'

/** Form controls and scroll bars that the system draws follow this style. */
export function setUiStyle(style: UiStyle): void {
  document.documentElement.style.colorScheme = style
}

/** The phone writes time and battery above the page, in black or white, whichever can be read on this colour. */
export function setTopColor(color: string): void {
  document.querySelector('meta[name=theme-color]')?.setAttribute('content', color)
}

export function onSystemThemeChange(listener: (theme: UiStyle) => void): void {
  matchMedia('(prefers-color-scheme: dark)').addEventListener('change', ({ matches }) =>
    listener(matches ? 'dark' : 'light'),
  )
}

/** What the phone handed over at launch; empty after `clearLaunchArguments`. */
let launchArguments = new URLSearchParams(location.search).get('launch') ?? ''

export function getLaunchArguments(): string {
  return launchArguments
}

export function clearLaunchArguments(): void {
  launchArguments = ''
}

/** Runs a task once the next picture is on the screen and nothing else is waiting, taps included. */
export function whenIdle(task: () => void): void {
  requestAnimationFrame(() => {
    if ('requestIdleCallback' in window) requestIdleCallback(task, { timeout: 1000 })
    // Safari can't tell when it has time.
    else setTimeout(task, 100)
  })
}
