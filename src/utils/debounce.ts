/** Waits until the calls pause, then acts once, on the last one. */
export function debounce<Args extends unknown[]>(
  action: (...args: Args) => void,
  wait = 5000,
): (...args: Args) => void {
  let timer: ReturnType<typeof setTimeout> | undefined
  return (...args) => {
    clearTimeout(timer)
    timer = setTimeout(() => action(...args), wait)
  }
}
