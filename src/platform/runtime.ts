/** Restarts the app as if the user had closed and opened it: the link that opened it doesn't count again. */
export function restart(): void {
  location.replace(location.pathname)
}

/** Browser tabs can't close themselves. On phones this ends the app. */
export function quit(): void {}

/** Web addresses and those of the App Store. */
export const isOutsideAddress = (address: string) => /^(https?|itms-apps):\/\//i.test(address)

/** Opens an address outside the app. Returns false for addresses that `isOutsideAddress` doesn't accept. */
export function openOutside(address: string): boolean {
  if (!isOutsideAddress(address)) return false
  // With "noopener", `open` would always return null.
  const site = open(address, '_blank')
  if (site) site.opener = null
  // Safari opens no window if the page has waited since the tap. "Back" leads from there to the app.
  else location.assign(address)
  return true
}

export type UiStyle = 'light' | 'dark'

/** The system draws form controls and scroll bars in this style. */
export function setUiStyle(style: UiStyle): void {
  document.documentElement.style.colorScheme = style
}

/** Sets the colour behind the status bar, so that the phone can choose black or white for its text. */
export function setTopColor(color: string): void {
  document.querySelector('meta[name=theme-color]')?.setAttribute('content', color)
}

export function onSystemThemeChange(listener: (theme: UiStyle) => void): void {
  matchMedia('(prefers-color-scheme: dark)').addEventListener('change', ({ matches }) =>
    listener(matches ? 'dark' : 'light'),
  )
}

/** The arguments with which the phone launched the app; empty after `clearLaunchArguments`. */
let launchArguments = new URLSearchParams(location.search).get('launch') ?? ''

export function getLaunchArguments(): string {
  return launchArguments
}

export function clearLaunchArguments(): void {
  launchArguments = ''
}

/** Runs a task after the next frame is drawn, when nothing else is waiting, taps included. */
export function whenIdle(task: () => void): void {
  requestAnimationFrame(() => {
    if ('requestIdleCallback' in window) requestIdleCallback(task, { timeout: 1000 })
    // Safari has no `requestIdleCallback`.
    else setTimeout(task, 100)
  })
}
