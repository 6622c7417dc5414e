/** Runs `action` once, `wait` milliseconds after the last call, with the arguments of that call. */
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
